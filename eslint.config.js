import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'

export default defineConfig(
  { ignores: ['dist', 'android', 'ios', 'public'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.ts', '**/*.vue'],
    languageOptions: {
      parserOptions: { parser: ts.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      'no-empty': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: 'ObjectExpression > SpreadElement > ObjectExpression',
          message: 'Write these fields beside the others.',
        },
        {
          selector: "CallExpression[callee.name='addEventListener'] Property[key.name='signal']",
          message: 'Take the listener away again: the oldest phones heed no signal.',
        },
      ],
    },
  },
  {
    // Known to the types of the browser, but not to the oldest phones.
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-globals': [
        'error',
        'structuredClone',
        'requestIdleCallback',
        'BroadcastChannel',
        'OffscreenCanvas',
      ],
      'no-restricted-properties': [
        'error',
        { object: 'AbortSignal', property: 'timeout' },
        { object: 'AbortSignal', property: 'any' },
        { object: 'URL', property: 'canParse' },
      ],
    },
  },
  {
    files: ['**/*.vue'],
    rules: {
      // A page's file is named by its route, whose last segment is often one word.
      'vue/multi-word-component-names': 'off',
      // An absent property reads as undefined; a default that says so adds nothing.
      'vue/require-default-prop': 'off',
      // A record handed to a component can be shared state; only the property itself is the parent's.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
    },
  },
  prettier,
)
