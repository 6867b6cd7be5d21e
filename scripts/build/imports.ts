/** Has a file load others too. A component's imports belong inside its script; a plain module takes them at the top. */
export function withImports(code: string, id: string, files: readonly string[]): string | undefined {
  if (!files.length) return undefined
  const imports = files.map((file) => `import '${file}';`).join('')
  return id.endsWith('.vue') ? code.replace(/<script[^>]*>/, (tag) => tag + imports) : imports + code
}
