import type { TestProject } from 'vitest/node'
import { buildSite } from '../../scripts/site'

declare module 'vitest' {
  interface ProvidedContext {
    siteFolder: string
  }
}

/** Builds the site once for all journeys. */
export default function setup(project: TestProject) {
  const { folder, remove } = buildSite()
  project.provide('siteFolder', folder)
  return remove
}
