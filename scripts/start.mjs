/*
 * Prepares dependencies and the web build, then runs the demo service as a child and ends with its
 * exit code.
 */
import { spawn } from 'node:child_process';
import { bin, buildWebApp, installDependencies, root, webRoot } from './project.mjs';

await installDependencies();
await buildWebApp();
// Of two situations the last one counts.
const options = ['--situation', 'full-year', '--web', webRoot, ...process.argv.slice(2)];
const service = spawn(bin('tsx'), ['demo/main.ts', ...options], {
  cwd: root,
  stdio: 'inherit',
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal));
// A child ended by a signal has a null code, which counts as 0.
service.on('close', (code) => process.exit(code ?? 0));
