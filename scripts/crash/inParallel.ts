/*
 * Works through a list of tasks with several workers at once, which all draw from one shared array
 * until it is empty.
 */
import { availableParallelism } from 'node:os';
import type { Habits } from '#demo/engine/habits';
import { type Demo, startDemo } from '#demo/startDemo';
import { TOKEN_SECONDS } from './crashShift';

/** Each worker has a service of its own. */
export async function inParallel<Task>(
  tasks: readonly Task[],
  work: (demo: Demo, task: Task) => Promise<void>,
  habits?: Habits,
) {
  const left = [...tasks];
  async function worker() {
    const demo = await startDemo({ accessTokenSeconds: TOKEN_SECONDS, habits });
    try {
      // Nothing is awaited between the check and the take, so no two workers get the same task. A
      // falsy task would end the loop early.
      for (let task = left.shift(); task; task = left.shift()) await work(demo, task);
    } finally {
      await demo.close();
    }
  }
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, worker));
}
