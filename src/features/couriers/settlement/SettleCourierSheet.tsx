/*
 * Shows what a courier owes or is owed and lets the account be closed. useCourierAccount holds the
 * state and the actions; AccountBody picks one view from them, and only OpenAccount offers the
 * closing button. Unfounded cash is noted below whichever view is shown, as soon as there is an
 * account to compare with.
 */
import type { CourierSettlementPreview } from '@/domain/orders/couriers/types';
import { Button, Callout, FailureNote, FormSheet, StateView, Text, TextField } from '@/ui';
import { AccountFigures } from './AccountFigures';
import { OriginNotes } from './OriginNotes';
import { closedUnheard, isHandedOver, isOwed, netText } from './settlementTexts';
import { UnfoundedNotes } from './UnfoundedNotes';
import { useCourierAccount } from './useCourierAccount';

type SettleCourierSheetProps = { courierId: string; courierName: string; onClose: () => void };

/**
 * Taken from the hook, whose whole result is spread into AccountBody, so a new field arrives there
 * without being declared twice.
 */
type Account = ReturnType<typeof useCourierAccount>;

export function SettleCourierSheet({ courierId, courierName, onClose }: SettleCourierSheetProps) {
  // onClose goes to the hook, while the sheet's own request to close goes to account.leave.
  const account = useCourierAccount(courierId, courierName, onClose);
  return (
    // Whoever left now would not hear whether the courier's pay was booked.
    <FormSheet title={`Cuenta de ${courierName}`} onClose={account.leave}>
      <AccountBody {...account} />
      {/* Read late, and so below the button that people press. */}
      {account.account ? (
        <UnfoundedNotes courierId={courierId} courierName={courierName} account={account.account} />
      ) : null}
    </FormSheet>
  );
}

/**
 * The checks below depend on their order: an unknown outcome first, then loading and failure, then
 * an account that has closed, and the open one last.
 */
function AccountBody(props: Account) {
  const { account, isLoading, readAgain } = props;
  // Comes before everything else, so that neither figures nor a button are on screen while it is
  // unknown whether the account was closed.
  if (props.isLooking) {
    return (
      <Callout
        variant="warning"
        title="No llegó la respuesta"
        description="Puede que la cuenta ya esté cerrada. Esperá con la plata: lo ves acá apenas responda el servicio."
      />
    );
  }
  if (isLoading) return <Text tone="muted">Calculando…</Text>;
  // No longer loading and still without an account means that reading it failed, so a retry is
  // offered.
  if (!account) {
    return <StateView error errorLabel="No se pudo calcular la cuenta." onRetry={readAgain} />;
  }
  // Has to precede the test for zero deliveries, which could otherwise pass off an account that
  // has just closed as one with nothing to settle. Only here do the origin notes get enterCash.
  if (props.closedUnheard) {
    const { title, message } = closedUnheard(props.closedUnheard, props.paidOut);
    return (
      <>
        <Callout variant="warning" title={title} description={message} />
        <OriginNotes
          origins={props.origins}
          hasOpenTill={props.till.sessionId !== undefined}
          onEnter={props.enterCash}
        />
      </>
    );
  }
  if (account.deliveries === 0) return <Text tone="muted">No hay entregas sin liquidar.</Text>;
  return <OpenAccount {...props} account={account} />;
}

/**
 * The intersection narrows account to one that exists, so nothing below has to check for null.
 */
function OpenAccount({
  account,
  till,
  origins,
  readAgain,
  note,
  setNote,
  close,
  isClosing,
  failure,
}: Account & { account: CourierSettlementPreview }) {
  // The button spins while the account is closing or the till is still being read. When that read
  // fails it stays disabled without spinning, and the retry in TillNote is the way on. close gets
  // the very account on display, so people confirm the sum they see.
  return (
    <>
      <AccountFigures account={account} />
      <OriginNotes origins={origins} hasOpenTill={till.sessionId !== undefined} />
      <TillNote till={till} isNeeded={isOwed(account)} onRetry={readAgain} />
      <TextField
        label="Nota (opcional)"
        placeholder="Ej. rindió dos billetes de menos, queda a cuenta"
        multiline
        value={note}
        onChangeText={setNote}
      />
      <FailureNote failure={failure} />
      <Button
        title={`${isHandedOver(account) ? 'Recibir' : 'Pagar'} ${netText(account)}`}
        loading={isClosing || (!till.isRead && !till.isFailed)}
        disabled={!till.isRead}
        onPress={() => close(account)}
      />
    </>
  );
}

type TillNoteProps = Pick<Account, 'till'> & { isNeeded: boolean; onRetry: () => void };

function TillNote({ till, isNeeded, onRetry }: TillNoteProps) {
  // Shown even when no pay is owed, because the closing button stays disabled until the till has
  // been read.
  if (till.isFailed) {
    return (
      <Callout
        variant="danger"
        title="No se pudo consultar la caja"
        description="Sin saber si hay una caja abierta, el pago al repartidor podría quedar sin registrar."
        action={{ label: 'Reintentar', onPress: onRetry }}
      />
    );
  }
  // The warning takes pay that is owed, a finished read and no open session. Before the read is
  // done a missing sessionId proves nothing, so nothing is shown. The warning doesn't disable the
  // button.
  if (!isNeeded || !till.isRead || till.sessionId) return null;
  return (
    <Callout
      variant="warning"
      title="Sin caja abierta"
      description="El pago al repartidor no va a quedar registrado como salida de caja, y el arqueo lo va a acusar. Abrí una caja antes de cerrar la cuenta."
    />
  );
}
