import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import type { Action } from './app';

type StartAction = Extract<Action, { do: 'start' }>;

const launch = (folder: string) =>
  fork(join(__dirname, 'app.ts'), {
    cwd: join(__dirname, '../..'),
    execArgv: ['--require', 'tsx/cjs'],
    env: {
      ...process.env,
      TSX_TSCONFIG_PATH: join(__dirname, '../device/tsconfig.json'),
      DEVICE_FOLDER: folder,
    },
  });

const isDead = ({ exitCode, signalCode }: ChildProcess) => exitCode !== null || signalCode !== null;

/** Answers with the length of the queue, or with null when the app was killed over it. */
const ask = (app: ChildProcess, action: Action) =>
  new Promise<number | null>((resolve, reject) => {
    if (isDead(app)) return resolve(null);
    const release = () => app.off('message', onAnswer).off('exit', onExit);
    const onAnswer = (answer: number) => {
      release();
      resolve(answer);
    };
    const onExit = (code: number | null, signal: NodeJS.Signals | null) => {
      release();
      if (signal === 'SIGKILL') resolve(null);
      else reject(new Error(`The app ended by itself with code ${code}`));
    };
    app.on('message', onAnswer).on('exit', onExit);
    app.send(action, () => {});
  });

export type Tablet = ReturnType<typeof createTablet>;

/** A tablet whose app is started again whenever it has been killed. */
export function createTablet(folder: string, start: StartAction) {
  let app: ChildProcess | null = null;
  // Loaded in advance, so that a restart takes no time.
  let spare = launch(folder);

  return {
    async perform(action: Action): Promise<number | null> {
      if (!app || app.killed) {
        // Its last write ends with it.
        if (app && !isDead(app)) await once(app, 'exit');
        app = spare;
        spare = launch(folder);
        await ask(app, start);
      }
      return ask(app, action);
    },
    kill: () => void app?.kill('SIGKILL'),
    close() {
      app?.kill('SIGKILL');
      spare.kill('SIGKILL');
    },
  };
}
