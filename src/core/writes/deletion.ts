import type { MutationOptions } from '@tanstack/react-query';
import { isUncertain } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { type AddToastOptions, addToast, dismissNotice } from '@/core/notices/addToast';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { runMutation } from './runMutation';

type ById = MutationOptions<void, Error, string>;

export type Undo = { deletedText: string; restoredText: string };

type Deletion = Undo & {
  remove: ById;
  /** Brings it back, with `restoreRecord`. */
  restore: ById;
};

/** No screen brings the record back, and people may be selling it at that moment. */
const UNDO_MS = 30_000;

/** By what was deleted. */
const offers = new Map<string, string>();

// Whoever signs in next hasn't deleted it.
onClearUser(() => {
  for (const notice of offers.values()) dismissNotice(notice);
  offers.clear();
});

/**
 * A deletion that offers "Deshacer", and again whenever that fails, whatever people have gone on to. With
 * `useMutation`, `meta.name` says what they call the record.
 */
export function deletion({ remove, restore, deletedText, restoredText }: Deletion): ById {
  function offerUndo(id: string, name: string, notice: AddToastOptions) {
    const action = { label: 'Deshacer', onPress: () => void undo(id, name) };
    offers.set(id, addToast({ ...notice, action, dedupeKey: `deleted ${id}` }));
  }

  async function undo(id: string, name: string) {
    const { user } = useCurrentUserStore.getState();
    try {
      await runMutation(restore, id);
      offers.delete(id);
      addToast({ title: restoredText, description: name, color: 'success' });
    } catch (error) {
      if (useCurrentUserStore.getState().user?.id !== user?.id) return;
      const title = `${isUncertain(error) ? 'No sabemos si volvió' : 'No se pudo recuperar'} ${name}`;
      offerUndo(id, name, { ...errorToast(error, title), title, timeout: 0 });
    }
  }

  return {
    ...remove,
    onSuccess(answer, id, before, context) {
      const name = String(context.meta?.name ?? '');
      offerUndo(id, name, { title: deletedText, description: name, timeout: UNDO_MS });
      return remove.onSuccess?.(answer, id, before, context);
    },
  };
}
