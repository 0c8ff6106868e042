import { type RefObject, use, useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';
import { addToast } from '@/core/notices/addToast';
import { useLayers } from '../overlay/layers';
import { FormPlaceContext } from '../sheet/formPlace';
import { useLeadTo } from '../sheet/unfolding';
import { LayerIdContext } from '../toast/keptClear';

type UnreadNumber = {
  /** Missing on a page. */
  layer: string | undefined;
  page: string;
  form: string;
  /** Leads people to it, and says what is wrong with it. */
  show: () => void;
};

const useUnread = create<readonly UnreadNumber[]>(() => []);

type UnreadField = {
  /** Why its text is no number. */
  problem: string | undefined;
  label?: string;
  fieldRef: RefObject<{ focus: () => void } | null>;
  onShown: () => void;
};

/** For a number field: while its text is no number, its form has nothing to save in its place. */
export function useUnreadNumber({ problem, label, fieldRef, onShown }: UnreadField) {
  const layer = use(LayerIdContext);
  const form = use(FormPlaceContext);
  const isUnread = problem !== undefined;
  const leadThere = useLeadTo(fieldRef);
  const show = useEffectEvent(() => {
    addToast({ title: label ?? 'Revisá el número', description: problem, color: 'danger' });
    onShown();
    leadThere();
  });
  useEffect(() => {
    if (!isUnread) return;
    const number = { layer, page: useLayers.getState().page, form, show: () => show() };
    useUnread.setState((others) => [...others, number], true);
    return () => useUnread.setState((all) => all.filter((one) => one !== number), true);
  }, [isUnread, layer, form]);
}

/** The first one of a form, and of the small forms in it. */
function useFirstUnread() {
  const layer = use(LayerIdContext);
  const form = use(FormPlaceContext);
  return (unread: readonly UnreadNumber[]) => {
    const { page } = useLayers.getState();
    return unread.find(
      (number) => number.layer === layer && number.page === page && number.form.startsWith(form),
    );
  };
}

/** For what is reckoned from the numbers of a form: with one of them missing it would be another sum. */
export function useHasUnread() {
  const firstOf = useFirstUnread();
  return useUnread((unread) => firstOf(unread) !== undefined);
}

/**
 * For whatever sends a form, or leads to another part of it: shows the first number that nobody could read, and
 * answers whether there is one.
 */
export function useShowUnread() {
  const firstOf = useFirstUnread();
  return () => {
    const first = firstOf(useUnread.getState());
    first?.show();
    return first !== undefined;
  };
}
