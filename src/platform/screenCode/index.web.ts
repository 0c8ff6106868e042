import { ctx } from 'expo-router/_ctx';
import type { ScreenCode } from './types';

/** Leaves the network and the processor to the first screen. */
const REST_DELAY_MS = 3000;

const files: string[] = ctx.keys();

/** "./(app)/orders/index.tsx" answers "/orders". */
const routeOf = (file: string) => file.replace(/^\.|\/\(\w+\)|(\/index)?\.tsx$/g, '');

export const screenCode = {
  load: (route) =>
    Promise.all(files.filter((file) => routeOf(file) === route).map((file) => ctx(file))),
  // A screen opened for the first time would need the network, which a sale must not, and show
  // nothing for a third of a second even where the code is at hand.
  async loadRest() {
    await new Promise((resolve) => setTimeout(resolve, REST_DELAY_MS));
    for (const file of files) {
      await new Promise((resolve) => requestIdleCallback(resolve));
      await ctx(file);
    }
  },
} satisfies ScreenCode;
