export { loadPicture } from './load'
export { pickPicture } from './pick'
export { savePicture } from './save'
