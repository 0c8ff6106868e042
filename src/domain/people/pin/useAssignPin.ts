/*
 * Keeps the state of the form that assigns a code: both entries, the error and whether something
 * was saved. Entries are cut down to digits as they are typed, submit compares them and sends the
 * code, and only a success empties them.
 */
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { addToast } from '@/core/notices/addToast';
import { useSetUserPosPin } from './posPinQueries';

const MIN_PIN_LENGTH = 4;
export const MAX_PIN_LENGTH = 6;

/**
 * "12-34 5678" becomes "123456": other characters go first, so they don't use up the length.
 */
const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, MAX_PIN_LENGTH);

export function useAssignPin(userId: string) {
  const [pin, setPin] = useState('');
  const [repetition, setRepetition] = useState('');
  const [error, setError] = useState<string | null>(null);
  const [savedOnce, setSavedOnce] = useState(false);
  const { mutateAsync: assignPin, isPending: isSaving } = useSetUserPosPin();
  // The shorter entry decides. Entries that differ can still be submitted, which is how the
  // mismatch gets its message.
  const canSubmit = Math.min(pin.length, repetition.length) >= MIN_PIN_LENGTH;

  async function submit() {
    // The keyboard can submit while the button is disabled, so the check is repeated here.
    if (!canSubmit || isSaving) return;
    if (pin !== repetition) {
      setError('Los dos códigos no coinciden.');
      return;
    }
    try {
      await assignPin({ userId, pin });
    } catch (failure) {
      // Both entries stay, so the person can try again without typing.
      setError(errorText(failure, { form: 'reason', log: false }));
      return;
    }
    setError(null);
    setPin('');
    setRepetition('');
    setSavedOnce(true);
    addToast({ color: 'success', title: 'Código guardado' });
  }

  return {
    pin,
    setPin: (text: string) => setPin(digitsOf(text)),
    repetition,
    setRepetition: (text: string) => setRepetition(digitsOf(text)),
    error,
    submit: () => void submit(),
    isSaving,
    canSubmit,
    savedOnce,
  };
}
