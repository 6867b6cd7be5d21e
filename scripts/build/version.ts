import type { Plugin } from 'vite'
import app from '../../package.json' with { type: 'json' }

/** Phones install only what has a higher number than the app they have: the version without its dots, 749 for 7.4.9. */
export function growingVersion(): Plugin {
  return {
    name: 'growing-version',
    apply: 'build',
    buildStart() {
      if (!/^\d\.\d\.\d$/.test(app.version))
        this.error(
          `Version ${app.version} of package.json needs three parts from 0 to 9: 7.5.0 comes after 7.4.9`,
        )
    },
  }
}
