import { dirname, join, relative, resolve, sep } from 'node:path'
import baseline from 'eslint-plugin-baseline-js'
import language from 'eslint-plugin-es-x'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/** Imports point downwards only: pages → features → components → common → platform. */
const rooms = ['platform', 'common', 'components', 'features', 'pages']
const source = join(import.meta.dirname, 'src')

const downwards = {
  create(context) {
    const room = relative(source, context.filename).split(sep)[0]
    const level = rooms.indexOf(room)
    const check = ({ source: imported }) => {
      if (level < 0 || typeof imported?.value !== 'string') return
      const path = imported.value.replace(/^@\//, `${source}/`)
      if (!path.startsWith('.') && !path.startsWith('/')) return
      const target = relative(source, resolve(dirname(context.filename), path)).split(sep)[0]
      if (rooms.indexOf(target) > level) {
        context.report({ node: imported, message: `${room} may not import from ${target}: imports point downwards only.` })
      }
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check, ImportExpression: check }
  },
}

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
  { files: ['src/**/*.{ts,vue}'], plugins: { rooms: { rules: { downwards } } }, rules: { 'rooms/downwards': 'error' } },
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
