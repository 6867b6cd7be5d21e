import { spawn } from 'node:child_process'

// All that CI asks for. What only reads the sources runs beside the unit tests; the journeys open a browser for each file.

/** Runs a script of package.json. What it says appears in one piece where others run beside it. */
function run(script: string, isAlone = false): Promise<boolean> {
  return new Promise((resolve) => {
    const started = Date.now()
    const child = spawn('npm', ['run', '--silent', script], {
      shell: process.platform === 'win32',
      stdio: isAlone ? 'inherit' : 'pipe',
    })
    const said: Buffer[] = []
    child.stdout?.on('data', (piece: Buffer) => said.push(piece))
    child.stderr?.on('data', (piece: Buffer) => said.push(piece))
    child.on('close', (code) => {
      process.stdout.write(Buffer.concat(said))
      console.log(
        `${script} ${code === 0 ? 'passed' : 'FAILED'} after ${Math.round((Date.now() - started) / 1000)} s\n`,
      )
      resolve(code === 0)
    })
  })
}

const early = await Promise.all(['lint', 'types', 'build', 'units'].map((script) => run(script)))
if (early.includes(false) || !(await run('journeys', true))) process.exit(1)
