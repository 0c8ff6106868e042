/*
 * Looks a gift card up by its typed code, shows its balance and offers the actions while it can
 * still pay. The typed text and the code being read are separate states: a search copies the first
 * into the second, and any edit clears the second, which takes the old card off the screen.
 */
import { useState } from 'react';
import { onServiceClock } from '@/core/dates/serviceClock';
import { errorText } from '@/core/errors/errorText';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { GiftCardBalance } from '@/domain/guests/gift-cards/GiftCardBalance';
import { canPayWith } from '@/domain/guests/gift-cards/giftCard';
import { useGiftCardBalance } from '@/domain/guests/gift-cards/giftCardQueries';
import { Button, FailureNote, FormSheet, Text, TextField } from '@/ui';
import { GiftCardActions } from './GiftCardActions';
import { GiftCardImageSheet } from './GiftCardImageSheet';

export function GiftCardLookupSheet({ onClose }: { onClose: () => void }) {
  const [typed, setTyped] = useState('');
  // Null until somebody searches. Kept apart from the field's text so that the query doesn't
  // follow each keystroke.
  const [code, setCode] = useState<string | null>(null);
  const [isSharing, setSharing] = useState(false);
  const reading = useGiftCardBalance(code);
  const { data: card, error, dataUpdatedAt, isFetching, refetch } = reading;
  // It may expire while somebody reloads it.
  const isUsable = card !== undefined && canPayWith(card, onServiceClock(dataUpdatedAt));
  const wanted = typed.trim();

  // Setting the same code again would change no state and read nothing, so a repeated search has
  // to refetch. With " AB-1 " typed, the first search sets "AB-1" and the second one reads it
  // again; after an edit the code is null, so the next search sets it anew.
  function lookup() {
    if (!wanted) return;
    if (wanted === code) void refetch();
    else setCode(wanted);
  }

  // The failure note waits until the reading is over, and stays away while the card is usable,
  // because `GiftCardActions` then reports the failed reading itself. Those actions are keyed by
  // the card's code, so an amount typed for one card can't carry over to another.
  return (
    <FormSheet
      losesNothing
      title="Consultar gift card"
      onClose={onClose}
      sheets={
        card && isSharing ? (
          <GiftCardImageSheet {...card} onClose={() => setSharing(false)} />
        ) : null
      }
    >
      <TextField
        label="Código"
        placeholder="Ej. KOVA-1234-ABCD"
        autoCapitalize="characters"
        autoCorrect={false}
        autoFocus
        value={typed}
        onChangeText={(text) => {
          setTyped(text);
          // Whatever is reloaded or voided next must be the card of the code that people see.
          setCode(null);
        }}
        onSubmitEditing={lookup}
      />
      <Button title="Buscar" loading={isFetching} disabled={!wanted} onPress={lookup} />
      <FailureNote failure={error && !isFetching && !isUsable ? lookupFailure(error) : null} />
      {card ? (
        <>
          <Text variant="caption" tone="muted" selectable style={{ textAlign: 'center' }}>
            {card.code}
          </Text>
          <GiftCardBalance card={card} />
          {isUsable ? (
            <GiftCardActions
              key={card.code}
              card={card}
              reading={reading}
              onShare={() => setSharing(true)}
            />
          ) : null}
        </>
      ) : null}
    </FormSheet>
  );
}

/**
 * For a 404 the title already says everything. Other failures add their own text, as the card may
 * well exist.
 */
const lookupFailure = (error: Error) => ({
  title: 'No se encontró la gift card.',
  description: httpStatusOf(error) === 404 ? undefined : errorText(error),
});
