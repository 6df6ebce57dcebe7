import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/** Imports point downwards only: pages → features → components → common → platform. */
const rooms = ['platform', 'common', 'components', 'features', 'pages']

const directions = rooms.slice(0, -1).map((room, level) => ({
  files: [`src/${room}/**/*.{ts,vue}`],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            group: [...rooms.slice(level + 1).flatMap((upper) => [`@/${upper}/*`, `@/${upper}`, `**/../${upper}/*`]), '@sandbox/*'],
            message: 'Imports point downwards only: pages → features → components → common → platform.',
          },
        ],
      },
    ],
  },
}))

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
      'no-console': ['error', { allow: ['warn', 'error'] }],
    },
  },
  { files: ['scripts/**', 'sandbox/**', 'build/**'], rules: { 'no-console': 'off' } },
  ...directions,
)
