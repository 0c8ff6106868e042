/*
 * Draws what `useGiftCardActions` allows for one card: reloading it, voiding it, and sharing its
 * picture through the caller's sheet. The hook owns the typed amount, the running requests and
 * their error, while the caller owns the query that read the card. While the hook is busy, both
 * reloading and voiding are disabled, so one can't be started during the other.
 */
import type { GiftCard } from '@/domain/guests/gift-cards/giftCard';
import { Button, FieldWithButton, MoneyTextField, Text } from '@/ui';
import { CASH_ADVICE } from './cashAdvice';
import { type ReadCard, useGiftCardActions } from './useGiftCardActions';

type GiftCardActionsProps = {
  /**
   * The detail page and the lookup sheet mount this only while `canPayWith` holds for the card, so
   * that isn't checked again here.
   */
  card: GiftCard;
  /** How the card was read. */
  reading: { isError: boolean; isFetching: boolean; refetch: ReadCard };
  /** Left out for people who may not see its code. */
  onShare?: () => void;
};

/** What can be done with a card that still pays. */
export function GiftCardActions({ card, reading, onShare }: GiftCardActionsProps) {
  // The hook gets the caller's own `refetch`, so a new reading lands in the query from which the
  // caller draws the card.
  const actions = useGiftCardActions(card, reading.refetch);
  // A failed reading takes away the share button, because the picture would show a balance that
  // may be old. A query with data keeps its error while it is read again, so the retry button
  // stays in place and can show its progress.
  return (
    <>
      {actions.error ? (
        <Text tone="danger" aria-live="polite">
          {actions.error}
        </Text>
      ) : null}
      {reading.isError ? (
        <>
          <Text tone="danger" aria-live="polite">
            No se pudo leer el saldo de ahora: el que ves puede ser de antes.
          </Text>
          <Button
            title="Leer el saldo"
            variant="secondary"
            loading={reading.isFetching}
            onPress={() => void reading.refetch()}
          />
        </>
      ) : null}
      {onShare && !reading.isError ? (
        <Button title="Tarjeta para compartir" variant="secondary" onPress={onShare} />
      ) : null}
      {actions.canReload ? (
        <>
          <FieldWithButton>
            <MoneyTextField
              label="Recargar (CLP)"
              placeholder="10000"
              value={actions.amount}
              onChangeText={actions.setAmount}
              onSubmitEditing={actions.reload}
            />
            <Button
              title="Recargar"
              variant="secondary"
              sendsTyped
              fullWidth={false}
              loading={actions.isReloading}
              disabled={!actions.amount || actions.isBusy}
              onPress={actions.reload}
            />
          </FieldWithButton>
          <Text variant="caption" tone="muted">
            {`Recargar no cobra: acordate de cobrar la recarga por caja. ${CASH_ADVICE}`}
          </Text>
        </>
      ) : null}
      {actions.canVoid ? (
        <Button
          title="Anular gift card"
          variant="danger"
          loading={actions.isVoiding}
          disabled={actions.isBusy}
          onPress={actions.askVoid}
        />
      ) : null}
    </>
  );
}
