/** What of the bundler's module graph is needed here. */
interface Graph {
  getModuleInfo(id: string): { importedIds: string[] } | null
}

const reach = (graph: Graph, id: string, found = new Set<string>()): Set<string> => {
  if (found.has(id)) return found
  found.add(id)
  graph.getModuleInfo(id)?.importedIds.forEach((imported) => reach(graph, imported, found))
  return found
}

/**
 * Few files for the first screen, since each is a way to the server and back: one for what the app itself needs,
 * one for what home and goods page share, one for each of the two besides, and one for what comes further down on the
 * home tab. What many pages want without these two has files of its own: the home tab's ready-made controls, and the
 * parts of the goods page that aren't about goods. They depend on these entries only, not on how many pages there are.
 */
export function firstChunks(root: string) {
  let app: Set<string> | undefined
  let home: Set<string>
  let goods: Set<string>
  let further: Set<string>
  const chunkOf = (id: string, graph: Graph): string | null => {
    if (!app) {
      app = reach(graph, `${root}/src/main.ts`)
      // It waits for the first page, whose files need the others of these at once.
      app.delete(`${root}/src/main.ts`)
      home = reach(graph, `${root}/src/pages/index.vue`)
      goods = reach(graph, `${root}/src/pages/main/item.vue`)
      further = reach(graph, `${root}/src/features/home/HomeFurther.vue`)
    }
    if (app.has(id)) return 'app'
    if (home.has(id)) {
      if (goods.has(id)) return 'shop'
      return id.includes('/node_modules/') ? 'controls' : 'home'
    }
    if (goods.has(id)) return /\/(pages|features\/goods(-page)?)\//.test(id) ? 'goods' : 'parts'
    return further.has(id) ? 'further' : null
  }
  // A chunk takes along what its modules import, unless a more important one has it already.
  return ['further', 'goods', 'parts', 'home', 'controls', 'shop', 'app'].map((chunk, priority) => ({
    debugName: chunk,
    priority,
    name: (id: string, graph: Graph) => (chunkOf(id, graph) === chunk ? chunk : null),
  }))
}
