// The stand-in service and the app with hot reload, side by side.
import { spawn } from 'node:child_process';
import { bin, installDependencies, root } from './project.mjs';

const SERVICE_PORT = 4100;

// Has to finish first: tsx and expo are started from the installed packages.
await installDependencies();
const service = `http://localhost:${SERVICE_PORT}`;
const env = { ...process.env, KOVA_API_URL: `${service}/api`, KOVA_WS_URL: service };
const children = [
  spawn(bin('tsx'), ['watch', 'demo/main.ts', '--port', String(SERVICE_PORT), '--exact-port'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
  }),
  spawn(bin('expo'), ['start', '--web', ...process.argv.slice(2)], {
    cwd: root,
    env,
    stdio: 'inherit',
  }),
];
/**
 * Runs on a signal and again as each child closes, so that when one process ends the other goes
 * too. Killing a child that has ended does nothing.
 */
const stop = () => {
  for (const child of children) child.kill();
};
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
for (const child of children) child.on('close', stop);
