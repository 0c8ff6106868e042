import type { Demo } from '#demo/startDemo';
import { SPEED } from './speed';

const TICK_MS = 10;

/** The app compares its own times with those of the service: lets that one's clock run as fast. Answers how to stop it. */
export function keepPace({ clock }: Demo, since: number): () => void {
  const timer = setInterval(() => {
    clock.set(new Date(since + (Date.now() - since) * SPEED));
  }, TICK_MS);
  return () => clearInterval(timer);
}
