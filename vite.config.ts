import vue from '@vitejs/plugin-vue'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'
import { sharedFile } from './scripts/build/chunks.ts'
import { firstPage } from './scripts/build/first-page.ts'
import { policy } from './scripts/build/policy.ts'
import { texts } from './scripts/build/texts.ts'
import { vantFont } from './scripts/build/vant-font.ts'
import { vantStyles } from './scripts/build/vant-styles.ts'
import { growingVersion } from './scripts/build/version.ts'

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** A chunk that pages share is named after all of them. */
const shortName = (name: string) => name.replace(/\.\w+$/, '').replace(/~.*/, '')

export default defineConfig({
  // Relative addresses, so that the built site works from any folder of a web server and inside the phone shell.
  base: './',
  // Pictures are named by their public address ("static/..."), in fixed and in computed sources alike.
  plugins: [
    vue({ template: { transformAssetUrls: false }, features: { optionsAPI: false } }),
    vantStyles(),
    texts(),
    vantFont(),
    firstPage(),
    policy(),
    growingVersion(),
  ],
  resolve: { alias: { '@': folder('src'), '@tests': folder('tests'), '@dev-server': folder('dev-server') } },
  // As in a build: taken one by one, a component that opens first would have the development server start anew.
  optimizeDeps: { exclude: ['vant', '@vant/use', '@vant/popperjs'] },
  css: {
    postcss: {
      plugins: [
        {
          postcssPlugin: 'wrapping',
          Declaration: {
            // Before iOS 15.4 iPhones know this by another name only.
            'overflow-wrap': (wrap) => {
              if (wrap.value === 'anywhere') wrap.cloneBefore({ prop: 'word-break', value: 'break-word' })
            },
          },
        },
      ],
    },
  },
  build: {
    // The oldest phones: Android's as in capacitor.config.ts, iOS as in its project.
    target: ['chrome88', 'safari15'],
    // Whose work is in the build, with the terms that ask for it. Android's packages leave out Vite's own folder.
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      treeshake: {
        // Imported only for what they export: a page leaves out what it takes nothing of.
        moduleSideEffects: [{ test: /\/src\/(common|config|platform)\/(?!olderPhones)/, sideEffects: false }],
      },
      output: {
        chunkFileNames: ({ name }) => `assets/${shortName(name)}-[hash].js`,
        assetFileNames: ({ names: [name = ''] }) => `assets/${shortName(name)}-[hash][extname]`,
        // Few files load sooner than many: one for what every start needs, one for what many pages do. What only some
        // share is parted by who does, so that no page loads what it never uses.
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 1 },
            { name: sharedFile, minShareCount: 20, debugName: 'shared' },
          ],
        },
      },
    },
  },
  test: {
    silent: 'passed-only',
    slowTestThreshold: 5000,
    // A failure is shown where the test waits, not in the helper that does so for it.
    onStackTrace: (_, { file }) => !/tests.(app|journeys.member).ts$/.test(file),
    // Workers keep what their files have used; each is replaced before the computer runs out of memory.
    vmMemoryLimit: '500MB',
    projects: [
      {
        extends: true,
        test: {
          name: 'app',
          environment: 'happy-dom',
          pool: 'vmThreads',
          // The files that a single worker runs share what they have replaced.
          maxWorkers: Math.max(2, availableParallelism() - 1),
          // These end only what hangs: on a busy computer a page can take a minute to compile.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          include: ['{src,dev-server,scripts}/**/*.test.ts'],
          setupFiles: ['tests/setup.ts'],
          server: { deps: { inline: [/vant/, /capacitor/] } },
          env: { VITE_API: 'http://localhost:8787' },
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          environment: 'node',
          include: ['tests/journeys/**/*.test.ts'],
          globalSetup: 'tests/journeys/setup.ts',
          // A busy computer takes its time; the browser waits up to a minute for each thing too.
          testTimeout: 600_000,
          hookTimeout: 120_000,
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
})
