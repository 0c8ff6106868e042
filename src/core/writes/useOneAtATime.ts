import { useRef, useState } from 'react';

/**
 * Begins nothing while the last thing that it began goes on. It knows at once: a second tap may come
 * before the button is drawn as busy.
 */
export function useOneAtATime() {
  const isAtWork = useRef(false);
  const [isRunning, setRunning] = useState(false);

  /** Answers nothing where it began nothing. */
  async function run<Answer>(begin: () => Promise<Answer>): Promise<Answer | undefined> {
    if (isAtWork.current) return undefined;
    isAtWork.current = true;
    setRunning(true);
    return begin().finally(() => {
      isAtWork.current = false;
      setRunning(false);
    });
  }

  return { run, isRunning };
}
