/*
 * Lists the gift cards that were issued, with the liability card above them, and opens the sheets
 * for looking one up or issuing one. Looking up is offered to everybody who sees the page, issuing
 * only with the permission. A tap on a row leads to the card's own page.
 */
import { useRouter } from 'expo-router';
import Gift from 'lucide-react-native/icons/gift';
import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { maskedCode } from '@/domain/guests/gift-cards/giftCard';
import { useGiftCards } from '@/domain/guests/gift-cards/giftCardQueries';
import { useMinute } from '@/domain/live/clock/useMinute';
import { ListPage } from '@/shell/pages/ListPage';
import { HeaderAction, listSummary } from '@/ui';
import { GiftCardLiabilityCard } from './components/GiftCardLiabilityCard';
import { GiftCardRow } from './components/GiftCardRow';
import { GiftCardLookupSheet } from './GiftCardLookupSheet';
import { IssueGiftCardSheet } from './IssueGiftCardSheet';

export function GiftCardsListPage() {
  const router = useRouter();
  const query = useGiftCards();
  // Decides two things: whether the page offers to issue, and whether the rows show whole codes or
  // masked ones.
  const mayIssue = useCan(PERMISSIONS.GIFT_CARD_ISSUE);
  // One value for both sheets, so they can't be open together. Each is mounted only while chosen,
  // so its own component state starts afresh at every opening.
  const [sheet, setSheet] = useState<'lookup' | 'issue' | null>(null);
  // Read once here and handed to every row, so that all the cards are judged at the same moment.
  const now = useMinute();
  const cards = query.data?.items ?? [];
  const close = () => setSheet(null);
  // Rows navigate by `id`, not by code, which keeps a code that may be masked on screen out of the
  // route.
  return (
    <ListPage
      title="Gift cards"
      summary={listSummary(cards.length, query.data?.meta.total, 'gift cards')}
      actions={
        <HeaderAction
          icon={Search}
          label="Consultar gift card"
          onPress={() => setSheet('lookup')}
        />
      }
      create={mayIssue && { label: 'Emitir gift card', onPress: () => setSheet('issue') }}
      intro={<GiftCardLiabilityCard />}
      query={query}
      rows={cards}
      renderRow={(card) => (
        <GiftCardRow
          card={card}
          name={mayIssue ? card.code : maskedCode(card.code)}
          now={now}
          onPress={() => router.push(`/loyalty/gift-cards/${card.id}`)}
        />
      )}
      errorLabel="No se pudieron cargar las gift cards."
      emptyLabel="Todavía no hay gift cards emitidas."
      emptyIcon={Gift}
    >
      {sheet === 'lookup' ? <GiftCardLookupSheet onClose={close} /> : null}
      {sheet === 'issue' ? <IssueGiftCardSheet onClose={close} /> : null}
    </ListPage>
  );
}
