/** The part of a browser's cache storage that the copies use. */
export class Caches {
  private caches = new Map<string, ReturnType<typeof createCache>>()
  async open(name: string) {
    const cache = this.caches.get(name) ?? createCache()
    this.caches.set(name, cache)
    return cache
  }
}

function createCache() {
  const entries = new Map<string, Response>()
  return {
    match: async (key: string | Request) => entries.get(urlOf(key))?.clone(),
    put: async (key: string, reply: Response) => void entries.set(urlOf(key), reply),
    keys: async () => [...entries.keys()].map((url) => new Request(url)),
    delete: async (key: Request) => entries.delete(urlOf(key)),
  }
}

const urlOf = (key: string | Request) =>
  new URL(typeof key === 'string' ? key : key.url, 'https://app.test').href
