import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import type { BusinessSession } from '@/core/session/types';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { openLocksOf } from '../../tests/device/fileLock';
import type { Action, Answer } from './app';
import { appCode } from './appCode';
import type { CartOfSale, Charge, Dishes } from './cashRegister';
import type { SampleSale } from './sampleSales';
import type { Choice, Task } from './sweep/desks/Desk';
import { papersAt } from './sweep/papers';
import type { Seen } from './sweep/workAtDesk';

type Device = { folder: string; apiUrl: string; clockSince: number };

function launch({ folder, clockSince }: Device): ChildProcess {
  const app = fork(appCode(), {
    execArgv: [],
    env: { ...process.env, DEVICE_FOLDER: folder, CLOCK_SINCE: String(clockSince) },
  });
  return app.once('exit', () => openLocksOf(app.pid, folder));
}

const isDead = ({ exitCode, signalCode }: ChildProcess) => exitCode !== null || signalCode !== null;

/** Null when the app was killed over it. */
const ask = (app: ChildProcess, action: Action) =>
  new Promise<Answer | null>((resolve, reject) => {
    if (isDead(app)) return resolve(null);
    const release = () => app.off('message', onAnswer).off('exit', onExit);
    const onAnswer = (answer: Answer) => {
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

export type AppWindow = ReturnType<typeof createAppWindow>;

/** One of the windows in which the app is open on a device. After a crash it is opened again. */
export function createAppWindow(device: Device) {
  let app: ChildProcess | null = null;
  /** What a restarted window finds or is told again, by kind. */
  const state = new Map<Action['do'], Action>();

  /** Its last write ends with it. */
  const end = async (process: ChildProcess | null) => {
    if (!process || isDead(process)) return;
    process.kill('SIGKILL');
    await once(process, 'exit');
  };

  async function perform(action: Action) {
    if (!app || app.killed) {
      await end(app);
      app = launch(device);
      await ask(app, { do: 'start', apiUrl: device.apiUrl });
      for (const step of state.values()) await ask(app, step);
    }
    return ask(app, action);
  }
  const keep = (action: Action) => {
    state.delete(action.do);
    state.set(action.do, action);
    return perform(action);
  };

  return {
    signIn(session: BusinessSession) {
      state.delete('chooseBranch');
      return keep({ do: 'signIn', session });
    },
    chooseBranch: (branchId: string) => keep({ do: 'chooseBranch', branchId }),
    setLine: (isUp: boolean) => keep({ do: 'setLine', isUp }),
    /** Whether the app said that it has the sale. */
    sell: async (sale: SampleSale) => (await perform({ do: 'sell', sale })) !== null,
    unsentSales: () => perform({ do: 'look' }) as Promise<readonly OfflineSale[] | null>,

    openTill: (sessionId?: string, locationId?: string) =>
      keep({ do: 'openTill', sessionId, locationId }),
    fillCart: async (cart: CartOfSale) => (await perform({ do: 'fillCart', cart })) !== null,
    addToCart: (dishes: Dishes) => perform({ do: 'addToCart', dishes }),
    cartDishes: () => perform({ do: 'lookAtCart' }) as Promise<Dishes | null>,
    /** True, what keeps the sale from being made, or null when nobody heard. */
    charge: (charge: Charge) => perform({ do: 'charge', charge }) as Promise<true | string | null>,
    goTo: (task: Task) => perform({ do: 'goTo', task }) as Promise<Seen | null>,
    choose: (choice: Choice) => perform({ do: 'choose', choice }) as Promise<Seen | null>,
    press: () => perform({ do: 'press' }) as Promise<Seen | null>,
    /** Answers what is in sight. */
    wait: () => perform({ do: 'wait' }) as Promise<Seen | null>,
    /** What was said while nobody had pressed anything. */
    lateNotices: () => perform({ do: 'hearLateNotices' }) as Promise<string | null>,
    /** People decide about what is left to them: each order gets a bill of its own. */
    billApart: () => perform({ do: 'billApart' }),
    /** Answers which button was pressed. */
    workOnUnsent: () => perform({ do: 'workOnUnsent' }) as Promise<string | null>,
    repeatBrokenRequests: () => keep({ do: 'repeatBrokenRequests' }),
    pairPrinter: () => keep({ do: 'pairPrinter' }),
    /** Answers what never came out, or null when the app was killed over it. */
    waitForPapers: () => perform({ do: 'waitForPapers' }) as Promise<readonly string[] | null>,
    /** What has come out of the printer beside the device. */
    papers: () => papersAt(device.folder),
    kill: () => void app?.kill('SIGKILL'),
    crash: () => end(app),
    close: () => end(app),
  };
}
