import { useRef, useState } from 'react';

/**
 * Begins nothing while the last thing that it began goes on. It knows at once: a second tap may come
 * before the button is drawn as busy. Whoever begins it tells people of its failure.
 */
export function useOneAtATime() {
  const isAtWork = useRef(false);
  const [isRunning, setRunning] = useState(false);

  /** Answers nothing where it began nothing. */
  async function run<Answer>(begin: () => Promise<Answer>): Promise<Answer | undefined> {
    if (isAtWork.current) return undefined;
    isAtWork.current = true;
    setRunning(true);
    // Within a promise, so that it ends also when it throws at once.
    const work = async () => begin();
    return work().finally(() => {
      isAtWork.current = false;
      setRunning(false);
    });
  }

  return {
    run,
    isRunning,
    /** At this moment, for what is not drawn. */
    isAtWork: () => isAtWork.current,
  };
}
