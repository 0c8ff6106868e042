import { useEffect, useEffectEvent, useRef } from 'react';

type Ids = ReadonlySet<string>;

export function pickNewTickets(seen: Ids, current: readonly string[], seedOnly: boolean) {
  const nuevos = seedOnly ? [] : [...new Set(current)].filter((id) => !seen.has(id));
  return { nuevos, vistos: new Set([...seen, ...current]) };
}

type TicketChime = { dishIds: readonly string[]; enabled: boolean; play: () => void };

/** Sounds once when dishes come that this board has not shown before, however many: also for an order that it knows. */
export function useTicketChime({ dishIds, enabled, play }: TicketChime) {
  const seen = useRef<Ids>(new Set());
  const isFirst = useRef(true);
  const look = useEffectEvent(() => {
    const { nuevos, vistos } = pickNewTickets(seen.current, dishIds, isFirst.current);
    seen.current = vistos;
    isFirst.current = false;
    if (enabled && nuevos.length > 0) play();
  });
  const key = dishIds.join('|');
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ids are compared by their text
  useEffect(() => look(), [key, enabled]);
}
