/*
 * Asks for the guests to put in the queue: name, party size, phone and note. The text lives in the
 * page state, so the sheet reads it, writes single fields back and shows the problems found.
 * Sending goes through `page.add`, which answers with a boolean. Success closes the sheet, and
 * failure leaves it open with the text in place; if it was closed meanwhile, a toast names the
 * guests instead.
 */
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { guestTextProblems } from '@/domain/room/reservations/guestTexts';
import { Button, FormSheet, Text, TextField } from '@/ui';
import { PersonasStepper } from '../../components/PersonasStepper';
import type { WaitlistPageState } from '../useWaitlistPageState';
import { LARGEST_PARTY } from '../waitlistRules';

type WaitlistFormSheetProps = { page: WaitlistPageState; onClose: () => void };

export function WaitlistFormSheet({ page, onClose }: WaitlistFormSheetProps) {
  const { form, setField, addProblem } = page;
  // Empty text, "0" and anything that is no number count as 1, so the stepper has a number to step
  // from: one step up from empty text gives "2".
  const partySize = Number(form.partySize) || 1;
  const problems = guestTextProblems(form);
  const isMounted = useIsMounted();
  /** `page.isAdding` may be about the guests before. */
  const [isSending, setSending] = useState(false);
  // `form` is the one from the render in which the button was pressed, so the toast below names
  // those guests even if the page's form has been reset for the next ones.
  async function add() {
    setSending(true);
    // A failed write comes back as false and not as an exception, so the flag is cleared in both
    // cases.
    const isAdded = await page.add();
    setSending(false);
    if (isMounted()) return isAdded && onClose();
    // Nobody sees any more whom the notice of the failure is about.
    if (!isAdded) {
      // It asks to look rather than reporting a loss, because a request that got no answer may
      // still have been carried out.
      addToast({
        title: `Fijate si ${form.customerName.trim()} quedó en la fila`,
        description: 'Si no está, anotá al grupo de nuevo.',
        color: 'warning',
        timeout: 0,
      });
    }
  }
  // Closing doesn't stop a write under way, so the sheet counts as losing nothing while these
  // guests are being sent.
  return (
    <FormSheet
      losesNothing={isSending}
      title="Anotar en la fila"
      description="Toma su lugar apenas se confirma"
      onClose={onClose}
    >
      <TextField
        label="Nombre"
        placeholder="Quién espera"
        autoFocus
        value={form.customerName}
        error={problems.customerName}
        onChangeText={(name) => setField('customerName', name)}
      />
      <PersonasStepper
        value={partySize}
        largest={LARGEST_PARTY}
        hidesLargest
        onStep={(step) => setField('partySize', String(partySize + step))}
      />
      <TextField
        label="Teléfono (opcional)"
        placeholder="+56 9 …"
        keyboardType="phone-pad"
        value={form.customerPhone}
        error={problems.customerPhone}
        onChangeText={(phone) => setField('customerPhone', phone)}
      />
      <TextField
        label="Nota (opcional)"
        placeholder="Junto a la ventana, con coche, cumpleaños…"
        value={form.notes}
        error={problems.notes}
        onChangeText={(notes) => setField('notes', notes)}
      />
      {addProblem ? (
        <Text variant="caption" tone="danger" aria-live="polite">
          {addProblem}
        </Text>
      ) : null}
      <Button
        title="Anotar en la fila"
        loading={page.isAdding}
        disabled={form.customerName.trim() === ''}
        onPress={() => void add()}
      />
    </FormSheet>
  );
}
