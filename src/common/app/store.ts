import { reactive, readonly } from 'vue'

type ClassId = number | string

/** Choices that wait for a tab page, since tabs take no query. Empty: none was made in this run. */
const choices = reactive<{ pid: ClassId; videoBuyId: ClassId }>({ pid: '', videoBuyId: '' })

export const store = readonly(choices)

/** Service class that the engineering-centre tab is to show. */
export const setPid = (id: ClassId): void => void (choices.pid = id)
/** Video class that the video tab is to show. */
export const setVideoID = (id: ClassId): void => void (choices.videoBuyId = id)
