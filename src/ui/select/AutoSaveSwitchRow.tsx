/*
 * Wraps a SwitchRow so that a flip is stored straight away. A press goes through run to flip,
 * which may ask first, and then to save, which shows the new value, waits for onSave and takes the
 * value back unless it was stored. While that lasts, the saving state overrides the value from
 * outside and locks the row.
 */
import { useState } from 'react';
import { isUncertain } from '@/core/errors/errorMessage';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { showDialog } from '../dialog/showDialog';
import { SwitchRow, type SwitchRowProps } from './SwitchRow';

type Confirmation = { title: string; message: string; confirmLabel?: string };

type AutoSaveSwitchRowProps = Omit<SwitchRowProps, 'onValueChange'> & {
  /** For a value that doesn't follow what is stored. */
  onValueChange?: (value: boolean) => void;
  /** Asked before the switch moves. */
  confirmation?: Confirmation;
  confirmWhen?: 'always' | 'enabling' | 'disabling';
  /** Answers true once the new value is stored. */
  onSave: (value: boolean) => Promise<boolean>;
};

/** Saves itself when it is flipped, and goes back when that fails. */
export function AutoSaveSwitchRow({
  label,
  hint,
  value,
  disabled = false,
  confirmation,
  confirmWhen = 'always',
  onValueChange,
  onSave,
}: AutoSaveSwitchRowProps) {
  // An object and not a bare boolean, so that saving "false" differs from not saving.
  const [saving, setSaving] = useState<{ value: boolean } | null>(null);
  const { run } = useOneAtATime();

  const save = async (next: boolean) => {
    setSaving({ value: next });
    onValueChange?.(next);
    const outcome = await outcomeOf(onSave, next);
    // This is still the value from the render in which the flip began, so it is the one to go back
    // to.
    if (outcome !== 'saved') onValueChange?.(value);
    setSaving(null);
    // Only a thrown error is an object. A refusal goes back without a dialog.
    if (typeof outcome === 'object')
      void showDialog(isUncertain(outcome.error) ? UNHEARD : FAILURE);
  };

  const flip = async (next: boolean) => {
    // With 'disabling', WHEN gives false: switching off asks, switching on doesn't.
    const isAsked = confirmation && (confirmWhen === 'always' || WHEN[confirmWhen] === next);
    if (!isAsked || (await isConfirmed(confirmation))) await save(next);
  };

  // The whole flip runs inside run, because saving is still null while the question is open and
  // doesn't lock the row yet.
  return (
    <SwitchRow
      label={label}
      hint={saving ? [hint, 'Guardando…'].filter(Boolean).join(' · ') : hint}
      value={saving?.value ?? value}
      disabled={disabled || saving !== null}
      onValueChange={(next) => void run(() => flip(next))}
    />
  );
}

const WHEN = { enabling: true, disabling: false };

/**
 * Turns a rejected or throwing onSave into a value, so save always reaches the step that unlocks
 * the row.
 */
async function outcomeOf(onSave: AutoSaveSwitchRowProps['onSave'], value: boolean) {
  try {
    return (await onSave(value)) ? 'saved' : 'refused';
  } catch (error) {
    return { error };
  }
}

const isConfirmed = ({ confirmLabel = 'Continuar', ...texts }: Confirmation) =>
  showDialog({ ...texts, confirmLabel, cancelLabel: 'Cancelar' });

const UNHEARD = {
  title: 'Puede que el cambio ya esté guardado',
  message: 'No llegó la respuesta. Mirá en un momento cómo quedó el interruptor.',
  confirmLabel: 'Entendido',
};

const FAILURE = {
  title: 'No se guardó el cambio',
  message: 'El interruptor volvió a su estado anterior. Intenta nuevamente.',
  confirmLabel: 'Entendido',
};
