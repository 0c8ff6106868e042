/*
 * Reads a branch's daily goal from the device's key-value store into state and writes changes back
 * under the same key. A goal set by hand shows at once, before its write has finished.
 */
import { useEffect, useState } from 'react';
import { keyValueStore } from '@/platform/keyValueStore';

/** In whole pesos. It belongs to the device, whoever uses it. */
type Goal = number | null;

/**
 * Stored text and values set by hand both pass through here: "1500" gives 1500, while null, "abc",
 * 0 and -5 give null.
 */
const asGoal = (value: unknown): Goal => {
  const pesos = Number(value);
  return Number.isFinite(pesos) && pesos > 0 ? pesos : null;
};

/** What a branch wants to sell in a day. */
export function useSalesGoal(branchId: string | null) {
  const key = `salesGoal:${branchId || 'default'}`;
  const [goal, showGoal] = useState<Goal>(null);
  const [ready, setReady] = useState(false);

  useEffect(() => {
    let isWanted = true;
    setReady(false);
    keyValueStore.getItem(key).then(
      (text) => {
        if (!isWanted) return;
        showGoal(asGoal(text));
        setReady(true);
      },
      () => undefined,
    );
    return () => {
      // A slow read for the previous branch must not overwrite the goal of the current one.
      isWanted = false;
    };
  }, [key]);

  function setGoal(value: Goal) {
    const next = asGoal(Math.round(Number(value)));
    showGoal(next);
    const write = next ? keyValueStore.setItem(key, String(next)) : keyValueStore.removeItem(key);
    write.catch(() => undefined);
  }

  return { goal, setGoal, ready };
}
