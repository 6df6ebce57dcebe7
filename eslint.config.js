/*
 * Sets up linting, with two rules of its own that keep the source tree in layers. `downwards`
 * compares the top folders of importer and target, which it can do from the paths alone.
 * `noCircles` needs the whole import graph between parts, so the loops below read the source files
 * once, when this config is loaded, and fill `known`; `reach` then walks it for each import
 * checked. A process that keeps running therefore judges by the imports as they were at its start.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import baseline from 'eslint-plugin-baseline-js'
import language from 'eslint-plugin-es-x'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/** Imports point downwards only: pages → features → components → common → platform. */
const rooms = ['platform', 'common', 'components', 'features', 'pages']
const source = join(import.meta.dirname, 'src')

/**
 * A room's place in `rooms` is its level, and an import is reported when the target's level is
 * higher: from `features` (3) to `pages` (4) is reported, to `common` (1) or within `features` is
 * not. A file outside the rooms, such as `src/main.ts`, has level -1 and may import anything; a
 * target outside them also gives -1, so it never counts as higher.
 */
const downwards = {
  create(context) {
    const room = relative(source, context.filename).split(sep)[0]
    const level = rooms.indexOf(room)
    // An export without `from` has no source, and a dynamic import may have a computed one, so
    // anything but a literal string is passed over.
    const check = ({ source: imported }) => {
      if (level < 0 || typeof imported?.value !== 'string') return
      const path = imported.value.replace(/^@\//, `${source}/`)
      // What is neither relative nor absolute by now is a package, which has no room.
      if (!path.startsWith('.') && !path.startsWith('/')) return
      const target = relative(source, resolve(dirname(context.filename), path)).split(sep)[0]
      if (rooms.indexOf(target) > level) {
        context.report({ node: imported, message: `${room} may not import from ${target}: imports point downwards only.` })
      }
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check, ImportExpression: check }
  },
}

/** A feature is its folder; of the sandbox's rows each file stands for itself. Undefined for all that may know each other. */
const partOf = (path) => relative(import.meta.dirname, path).replaceAll(sep, '/').match(/^src\/features\/((seller|promoter)\/)?[^/]+|^sandbox\/rows\/[^.]+/)?.[0]
/**
 * Gives the part that an import leads to: `@/features/seller/orders/list` leads to
 * `src/features/seller/orders`, and `./goods` in `sandbox/rows/goods/` to
 * `sandbox/rows/goods/goods`. Imports that lead elsewhere give undefined.
 */
const importedPart = (file, name) => partOf(name.startsWith('@/') ? join(source, name.slice(2)) : resolve(dirname(file), name))

/** What each part imports from others. */
const known = new Map()
for (const folder of [join(source, 'features'), join(import.meta.dirname, 'sandbox/rows')]) {
  for (const name of readdirSync(folder, { recursive: true })) {
    // Tests are left out here as they are in the rule's `ignores`, so a test may join two parts
    // without making a circle.
    if (!/(?<!\.test)\.(ts|vue)$/.test(name)) continue
    const file = join(folder, name)
    // The text is searched rather than parsed: only single-quoted names beginning with `@` or `.`
    // are found, after `from` or in `import(`.
    const others = [...readFileSync(file, 'utf8').matchAll(/(?:\bfrom |\bimport\()'([@.][^']+)'/g)].map(([, imported]) => importedPart(file, imported))
    // A feature has many files, so each adds to the list its part has already. The list may hold
    // the part itself and undefined, which `reach` and the rule have to allow for.
    known.set(partOf(file), [...(known.get(partOf(file)) ?? []), ...others])
  }
}
/**
 * Collects all that a part knows, directly or through others: if a knows b and b knows c,
 * `reach(a)` is b and c. The part itself is in the result only if a path leads back to it. Each
 * part is added before it is walked, which ends the recursion on circles.
 */
const reach = (part, found = new Set()) => {
  for (const next of known.get(part) ?? []) if (next && !found.has(next)) reach(next, found.add(next))
  return found
}

/** Parts know each other in one direction only, so that each can be read without those that use it. */
const noCircles = {
  create(context) {
    const own = partOf(context.filename)
    const check = ({ source: imported }) => {
      const other = own && typeof imported?.value === 'string' && importedPart(context.filename, imported.value)
      // Imports within a part are fine. For others the question is whether the target leads back
      // here, so a circle is reported at the imports on each of its sides, not just at the one
      // that closed it.
      if (other && other !== own && reach(other).has(own)) {
        context.report({ node: imported, message: `${other} knows ${own} already: what they share wants a place of its own.` })
      }
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check, ImportExpression: check }
  },
}

/**
 * When several blocks set the same rule for a file, the later one wins, so the block that turns
 * `no-console` off must stay below the general one. The `rooms` plugin is registered without
 * `files`, which lets the two blocks after it name its rules.
 */
export default typescript.config(
  { ignores: ['dist*/', 'node_modules/', 'public/', 'playwright-report/', 'test-results/'] },
  ...typescript.configs.recommended,
  ...vue.configs['flat/essential'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: typescript.parser } } },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/no-deprecated-slot-attribute': 'off',
      'vue/no-v-html': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'prefer-const': 'error',
      eqeqeq: ['error', 'always'],
      // The whole package brings the controls of every page into the first screen.
      'no-restricted-imports': ['error', { name: 'vant', message: "Import a control from its own folder: 'vant/es/stepper'." }],
      'no-console': ['error', { allow: ['warn', 'error'] }],
    },
  },
  { files: ['scripts/**', 'sandbox/**', 'build/**'], rules: { 'no-console': 'off' } },
  {
    files: ['sandbox/{data/*,records,world}.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        { patterns: [{ regex: '/(rows|controllers|frame/(?!addresses))', message: 'Data and records know nothing of what works with them.' }] },
      ],
    },
  },
  { plugins: { rooms: { rules: { downwards, noCircles } } } },
  { files: ['src/**/*.{ts,vue}'], rules: { 'rooms/downwards': 'error' } },
  { files: ['{src/features,sandbox/rows}/**/*.{ts,vue}'], ignores: ['**/*.test.ts'], rules: { 'rooms/noCircles': 'error' } },
  // The oldest browsers that README names don't know these. What only some browsers have is asked for before it is used.
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { 'baseline-js': baseline, 'es-x': language },
    settings: { 'es-x': { aggressive: true } },
    rules: {
      ...language.configs['flat/no-new-in-es2023'].rules,
      ...language.configs['flat/no-new-in-es2024'].rules,
      ...language.configs['flat/no-set-methods'].rules,
      'es-x/no-resizable-and-growable-arraybuffers': 'off',
      'baseline-js/use-baseline': [
        'error',
        {
          available: 2021,
          includeWebApis: { preset: 'auto' },
          includeJsBuiltins: { preset: 'auto' },
          ignoreFeatures: ['top-level-await', 'window', 'share', 'requestidlecallback', 'html-wrapper-methods'],
        },
      ],
    },
  },
)
