/*
 * Puts the wording and PIN lengths of an approval on the general keypad, and leaves state and
 * submitting to the caller.
 */
import { PinKeypad } from '@/ui';

export type CodePadProps = {
  /** Null where the sheet around it says so already. */
  title?: string | null;
  subtitle?: string;
  /** The sum that is approved. */
  subject?: string | null;
  minLength?: number;
  maxLength?: number;
  confirmLabel?: string;
  isVerifying: boolean;
  error?: string | null;
  onSubmit: (pin: string) => void;
  onCancel: () => void;
};

export const APPROVAL_TITLE = 'Autorización de gerente';

/**
 * A null title is kept, as defaults replace undefined only. The upper length never falls below the
 * lower: a `minLength` of 10 with the default maximum of 8 gives 10 for both.
 */
export function CodePad({
  title = APPROVAL_TITLE,
  subtitle = 'Un gerente debe ingresar su PIN para autorizar esta acción.',
  minLength = 4,
  maxLength = 8,
  confirmLabel = 'Autorizar',
  ...pad
}: CodePadProps) {
  return (
    <PinKeypad
      {...pad}
      title={title}
      subtitle={subtitle}
      minLength={minLength}
      maxLength={Math.max(minLength, maxLength)}
      confirmLabel={confirmLabel}
    />
  );
}
