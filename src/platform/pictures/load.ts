/** The loaded picture: its `naturalWidth` and `naturalHeight`, and a source for canvas drawing. It stands as its camera held it. */
export async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  // Without it a canvas that holds the picture could not be exported.
  if (/^(https?:)?\/\//.test(address)) picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}
