/*
 * Draws the foot of the save sheet: the problems of the last press first, then the buttons that
 * fit the present state. `saving` brings the mode, the error and the actions; `checkout` brings
 * the running state and the prompt for a table that is taken. `CartLineProblems` gets the whole
 * error, and the callout shows what `useOtherProblem` leaves of it.
 */
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { Button, Callout } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { AccountsAtTable } from '../../AccountsAtTable';
import { CartLineProblems, useOtherProblem } from '../../CartLineProblems';
import type { CartToSave, SaveOrder } from '../useSaveOrder';
import { GuestNotes } from './GuestNotes';
import { WhoseAccount } from './WhoseAccount';

type SaveOrderFooterProps = { checkout: CartToSave['checkout']; saving: SaveOrder };

/** The button, and what came of the last press, which has to be in sight together. */
export function SaveOrderFooter({ checkout, saving }: SaveOrderFooterProps) {
  const error = useOtherProblem(saving.error);
  // The form shows the guest notes on low screens and this footer on the others. The two
  // conditions have to stay opposites, or the notes appear twice or not at all.
  const { isLow } = useBreakpoint();
  return (
    <>
      {saving.mode === 'cuenta' && !isLow ? <GuestNotes /> : null}
      <CartLineProblems error={saving.error} />
      {error ? (
        <Callout
          role="alert"
          variant="danger"
          title={saving.isUnheard ? 'No llegó la respuesta' : 'No se pudo guardar'}
          description={error}
        />
      ) : null}
      <SaveActions checkout={checkout} saving={saving} />
    </>
  );
}

function SaveActions({ checkout, saving }: SaveOrderFooterProps) {
  const { isProcessing, joinTablePrompt, dismissJoinPrompt } = checkout;
  const { mode, delivery, namesakes } = saving;
  // Joined into one string, a new array with the same accounts compares as equal: ids a and b give
  // "a,b" each time. The hook stands above the returns because React needs the same hooks on every
  // render.
  const isNew = useChangedJustNow(namesakes.map(({ id }) => id).join());
  if (mode === 'encargo') {
    return (
      <Button
        title="Crear encargo"
        loading={isProcessing}
        onPress={() => void saving.createPickup()}
      />
    );
  }
  if (mode === 'delivery') {
    return (
      <Button
        title="Crear delivery"
        loading={isProcessing}
        disabled={!delivery.canSubmit}
        onPress={() => void saving.saveDelivery()}
      />
    );
  }
  // The prompt for the table outranks the question of the name: while it is open, its own buttons
  // are shown even if there are namesakes.
  if (!joinTablePrompt && namesakes.length > 0) {
    return <WhoseAccount isProcessing={isProcessing} saving={saving} isNew={isNew} />;
  }
  if (!joinTablePrompt) {
    return <Button title="Guardar" loading={isProcessing} onPress={() => void saving.saveTab()} />;
  }
  // Joining sends the same save again, now with `joinExisting`. Cancelling is blocked meanwhile,
  // so the prompt can't go away under a running save.
  return (
    <>
      <Callout
        role="alert"
        title="La mesa ya tiene una cuenta abierta"
        description="Podés sumar este pedido a esa cuenta (se cobran juntas al final) o cancelar y elegir otra mesa."
      >
        <AccountsAtTable />
      </Callout>
      <Button
        title="Sumar a la cuenta"
        loading={isProcessing}
        onPress={() => void saving.saveTab({ joinExisting: true })}
      />
      <Button
        title="Cancelar"
        variant="ghost"
        disabled={isProcessing}
        onPress={dismissJoinPrompt}
      />
    </>
  );
}
