import { listStorage, readStorage, removeStorage, writeStorage } from '@/platform/storage'

/** What this browser remembers of something that is to happen once, over a reload and for all its tabs. */
export interface DeedRecord {
  /** When it was sent. */
  at: number
  /** Who began it: a page or an attempt. */
  by: string | number
  /** When it was known to have happened; until then it is open. */
  doneAt?: number
  /** What tells it from earlier ones like it. */
  mark?: unknown
  /** Stands for what was said. */
  textHash?: string
}

const prefix = 'deed '
const day = 86_400_000

function forgetOld(): void {
  for (const place of listStorage(prefix)) if (!(Date.now() - (readStorage<DeedRecord>(place)?.at ?? 0) < day)) removeStorage(place)
}

/** Whether there is any whose name begins so. */
export const hasDeedRecords = (name: string): boolean => listStorage(prefix + name).length > 0

/** `name` says what is done and for whom. `lasts`: how long that counts, a day at most. */
export function deedRecord(name: string, lasts = day) {
  const place = prefix + name
  return {
    place,
    read(): DeedRecord | undefined {
      const record = readStorage<DeedRecord>(place)
      return record && Date.now() - record.at < lasts ? record : undefined
    },
    write(record: DeedRecord): void {
      forgetOld()
      writeStorage(place, record)
    },
    remove: () => removeStorage(place),
  }
}
