import { QueryClientProvider } from '@tanstack/react-query';
import { createElement } from 'react';
import { create } from 'react-test-renderer';
import { queryClient } from '@/core/cache/queryClient';
import { SPEED } from '../speed';

const LOOK_EVERY_MS = 50;
/** After so many, nothing has changed. */
const LOOKS = 10;
/** Two minutes of a busy machine, which works no faster than usual while the app's clock runs ahead. */
const PATIENCE_MS = 120_000 * SPEED;

/** What was to be drawn by then is drawn first, also where a busy machine is late with everything. */
const wait = (milliseconds: number) =>
  new Promise((later) => setTimeout(() => setImmediate(later), milliseconds));

type ScreenProps = { useView: () => unknown; onView: (view: unknown) => void };

function Screen({ useView, onView }: ScreenProps) {
  onView(useView());
  return null;
}

/** What a screen knows and does, without its drawing. */
export function openScreen<View>(useView: () => View) {
  let view: View | undefined;
  let drawings = 0;
  const onView = (next: unknown) => {
    view = next as View;
    drawings += 1;
  };
  const screen = createElement(Screen, { useView, onView });
  create(createElement(QueryClientProvider, { client: queryClient }, screen));

  async function until(isSo: (view: View) => boolean): Promise<View> {
    const end = Date.now() + PATIENCE_MS;
    while (!view || !isSo(view)) {
      if (Date.now() > end) throw new Error(`The screen never gets ready: ${isSo}`);
      await wait(LOOK_EVERY_MS);
    }
    return view;
  }
  const now = () => until(() => true);
  return {
    until,
    now,
    /** Once what was done last is drawn. */
    async settled() {
      await wait(2 * LOOK_EVERY_MS);
      return now();
    },
    /** As it is once it has been drawn again after this. */
    async after(change: (view: View) => void): Promise<View> {
      const seen = await now();
      const before = drawings;
      change(seen);
      for (let look = 0; look < LOOKS && drawings === before; look++) await wait(LOOK_EVERY_MS);
      return now();
    },
  };
}

export type OpenScreen<View> = ReturnType<typeof openScreen<View>>;
