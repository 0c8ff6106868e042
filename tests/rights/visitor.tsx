import { notifyManager } from '@tanstack/react-query';
import { create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import { queryClient } from '@/core/cache/queryClient';
import type { startTestShift } from '../startTestShift';
import { Frame, openRoute } from './OnePage';
import { isControl, nameOf, offeredParts } from './offeredParts';
import { FRIDAY_NOON, type Place, type Sheet } from './places';

/** What stands around every page and sheet. */
const FRAME = /^(Atrás o menú|Cerrar|Cerrar menú|Cerrar aviso|Avisos|\d+ aviso\(s\)\..*)$/;

/** Longer than anything waits before it is offered or taken back. */
const REST_MS = 1500;

export const withoutThose = (all: Iterable<string>, those: ReadonlySet<string>) =>
  new Set([...all].filter((one) => !those.has(one)));

const turn = () => new Promise((resolve) => setImmediate(resolve));

/** Opens pages and sheets, and reads what they offer: actions by their names, texts in quotes. */
export function createVisitor(
  { wrapper: Queries }: Awaited<ReturnType<typeof startTestShift>>,
  withoutData: (name: string) => string,
) {
  // The app draws by itself here, as it does on a device.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  notifyManager.setNotifyFunction((notify) => notify());
  let app: ReactTestRenderer | undefined;
  /** What stood on the page before a part of it was opened. */
  let around: ReadonlySet<string> = new Set();

  function leave() {
    app?.unmount();
    app = undefined;
    around = new Set();
  }

  function look() {
    const { actions, texts } = offeredParts([app?.toJSON() ?? []].flat());
    const offered = actions.filter((name) => !FRAME.test(name)).map(withoutData);
    const told = texts.map(withoutData).filter((text) => /\p{L}/u.test(text));
    return new Set([...offered.filter(Boolean), ...told.map((text) => `“${text}”`)]);
  }

  /** Reads once nothing changes any more. Time passes only while no answer is awaited. */
  async function read() {
    let found = new Set<string>();
    for (let isAtRest = false; !isAtRest; ) {
      await turn();
      await turn();
      if (queryClient.isFetching() > 0) continue;
      jest.advanceTimersByTime(REST_MS);
      await turn();
      const now = look();
      isAtRest = [...now].join() === [...found].join() && queryClient.isFetching() === 0;
      found = now;
    }
    jest.setSystemTime(FRIDAY_NOON);
    return withoutThose(found, around);
  }

  /** Answers whether there is one of that name. */
  function press(name: string | RegExp) {
    const fits = (part: ReactTestInstance) => {
      if (typeof part.type !== 'string' || !isControl(part)) return false;
      return typeof name === 'string' ? nameOf(part) === name : name.test(nameOf(part));
    };
    let [control = null] = app?.root.findAll(fits) ?? [];
    while (control && !control.props.onPress) control = control.parent;
    control?.props.onPress({});
    return control !== null;
  }

  return {
    read,
    leave,
    /** Null where there is nothing to open it with. */
    async visit({ path }: Place, sheet?: Sheet) {
      leave();
      const Page = openRoute(path);
      app = create(
        <Queries>
          <Frame>
            <Page />
          </Frame>
        </Queries>,
      );
      let found = await read();
      for (const step of [sheet?.opener ?? []].flat()) {
        if (typeof step === 'function') step();
        else if (!press(step)) return null;
        if (sheet?.isPart) around = found;
        found = await read();
      }
      return found;
    },
  };
}
