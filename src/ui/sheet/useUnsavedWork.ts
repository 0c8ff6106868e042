import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { isUncertain } from '@/core/errors/errorMessage';
import { addToast } from '@/core/notices/addToast';
import { learnedOf } from '@/core/writes/unanswered';
import { confirmDestructive } from '../dialog/confirmDestructive';
import { currentJob } from '../toast/jobs';
import type { FieldRefusal } from './typedWork';
import { noteUnsavedWork } from './unsavedWork';

type UnsavedWork = {
  isOpen: boolean;
  /** Beside what was typed. */
  hasWork?: boolean;
  /** Asked before it is lost. */
  question?: UnsavedQuestion;
  /** Of a small form, with those around. */
  place?: string;
  /** Nothing of what was typed is left to save. */
  onSaved?: () => void;
};

export type UnsavedQuestion = { title: string; message: string };

/**
 * What was typed in a form and is saved nowhere. A tap beside a sheet must not cost somebody their work:
 * leaving asks first, and waits for a save that is under way, since it may be refused.
 */
export function useUnsavedWork({
  isOpen,
  hasWork = false,
  question = QUESTION,
  place = '',
  onSaved,
}: UnsavedWork) {
  const [fields] = useState(() => new Set<(refusal: FieldRefusal) => boolean>());
  const typed = useRef(new Set<string>());
  /** Whether each one saves all of this form, and not only a small one in it. */
  const saves = useRef(new Map<number, boolean>());
  const layer = useRef<string | undefined>(undefined);
  const isDiscarded = useRef(false);
  /** Of a save of all, which may be done. */
  const failure = useRef<unknown>(null);
  const afterSave = useRef<(() => void) | null>(null);

  const isUnsaved = () =>
    !isDiscarded.current &&
    (typed.current.size > 0 || hasWork) &&
    learnedOf(failure.current) !== 'done';

  function leave(go: () => void) {
    if (!isUnsaved()) return go();
    if (saves.current.size > 0) return;
    const discard = () => {
      isDiscarded.current = true;
      go();
    };
    const isOpen = isUncertain(failure.current) && !learnedOf(failure.current);
    const asked = isOpen ? UNCERTAIN : { ...question, ...ANSWERS };
    confirmDestructive({ ...asked, onConfirm: discard });
  }

  const goOn = useEffectEvent((isSaved: boolean) => {
    const go = afterSave.current;
    if (!go || saves.current.size > 0) return;
    afterSave.current = null;
    if (isSaved) go();
    else leave(go);
  });

  const tellSaved = useEffectEvent(() => onSaved?.());

  useEffect(() => {
    if (!isOpen) return;
    const stop = queryClient.getMutationCache().subscribe(({ type, mutation }) => {
      if (!mutation) return;
      const { mutationId, state } = mutation;
      const job = currentJob();
      if (type === 'added' && job && job.layer === layer.current) {
        const { form = '' } = job;
        const isWhole = place.startsWith(form);
        if (isWhole || form.startsWith(place)) saves.current.set(mutationId, isWhole);
      }
      if (!saves.current.has(mutationId) || type !== 'updated' || state.status === 'pending')
        return;
      const isSaved = state.status === 'success' && saves.current.get(mutationId) === true;
      saves.current.delete(mutationId);
      if (isSaved) {
        typed.current.clear();
        tellSaved();
      }
      failure.current = state.error;
      // By then, a save of several requests has sent the next one.
      setTimeout(() => goOn(isSaved), 0);
    });
    return () => {
      stop();
      typed.current.clear();
      saves.current.clear();
      isDiscarded.current = false;
      failure.current = null;
    };
  }, [isOpen, place]);

  const hasAny = useEffectEvent(isUnsaved);
  useEffect(() => (isOpen ? noteUnsavedWork(() => hasAny()) : undefined), [isOpen]);

  return {
    /** Of a sheet, once it is drawn; a page has none. */
    layer,
    fields,
    note(field: string, isChanged: boolean) {
      isDiscarded.current = false;
      failure.current = null;
      if (isChanged) typed.current.add(field);
      else typed.current.delete(field);
    },
    isUnsaved,
    leave,
    /** For what ends more than this form: it waits for a save, and asks again where that fails. */
    leaveAfterSave(go: () => void) {
      if (!isUnsaved() || saves.current.size === 0) return leave(go);
      afterSave.current = go;
      addToast({ title: 'Todavía se está guardando', description: 'Apenas termine, seguimos.' });
    },
  };
}

const QUESTION = { title: '¿Descartar lo que escribiste?', message: 'Todavía no se guardó.' };

const UNCERTAIN = {
  title: '¿Salir sin saber si quedó?',
  message: 'No llegó la respuesta: puede que ya esté registrado. Revisalo antes de repetirlo.',
  cancelLabel: 'Quedarme',
  confirmLabel: 'Salir',
};

const ANSWERS = { cancelLabel: 'Seguir editando', confirmLabel: 'Descartar' };
