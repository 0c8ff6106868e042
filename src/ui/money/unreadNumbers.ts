import { type RefObject, use, useEffect, useEffectEvent } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useLayers } from '../overlay/layers';
import { useLeadTo } from '../sheet/unfolding';
import { LayerIdContext } from '../toast/keptClear';

type UnreadNumber = {
  /** Missing on a page. */
  layer: string | undefined;
  page: string;
  /** Leads people to it, and says what is wrong with it. */
  show: () => void;
};

const unread = new Set<UnreadNumber>();

type UnreadField = {
  /** Why its text is no number. */
  problem: string | undefined;
  label?: string;
  fieldRef: RefObject<{ focus: () => void } | null>;
};

/** For a number field: while its text is no number, its form has nothing to save in its place. */
export function useUnreadNumber({ problem, label, fieldRef }: UnreadField) {
  const layer = use(LayerIdContext);
  const isUnread = problem !== undefined;
  const leadThere = useLeadTo(fieldRef);
  const show = useEffectEvent(() => {
    addToast({ title: label ?? 'Revisá el número', description: problem, color: 'danger' });
    leadThere();
  });
  useEffect(() => {
    if (!isUnread) return;
    const number = { layer, page: useLayers.getState().page, show: () => show() };
    unread.add(number);
    return () => void unread.delete(number);
  }, [isUnread, layer]);
}

/**
 * For whatever sends a form, or leads to another part of it: shows the first number that nobody could read, and
 * answers whether there is one.
 */
export function useShowUnread() {
  const layer = use(LayerIdContext);
  return () => {
    const { page } = useLayers.getState();
    const first = [...unread].find((number) => number.layer === layer && number.page === page);
    first?.show();
    return first !== undefined;
  };
}
