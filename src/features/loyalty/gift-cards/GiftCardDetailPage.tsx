/*
 * Shows one gift card with its state, balances and dates, and offers the actions while the card
 * can still pay. The query feeds both the rows and the actions, which read it again through the
 * same object. The issue permission decides whether the code is shown whole and whether the card
 * can be shared.
 */
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CalendarPlus from 'lucide-react-native/icons/calendar-plus';
import Gift from 'lucide-react-native/icons/gift';
import Wallet from 'lucide-react-native/icons/wallet';
import { useState } from 'react';
import { formatDate } from '@/core/dates/dates';
import { onServiceClock } from '@/core/dates/serviceClock';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { canPayWith, giftCardLook, maskedCode } from '@/domain/guests/gift-cards/giftCard';
import { useGiftCardDetail } from '@/domain/guests/gift-cards/giftCardQueries';
import { useMinute } from '@/domain/live/clock/useMinute';
import { RecordPage } from '@/shell/pages/RecordPage';
import { DetailCard, DetailRow } from '@/ui';
import { GiftCardActions } from './GiftCardActions';
import { GiftCardImageSheet } from './GiftCardImageSheet';

export function GiftCardDetailPage({ id }: { id: string }) {
  const query = useGiftCardDetail(id);
  // Turns a null answer into undefined, so that the code below has a single form of "no card".
  const card = query.data ?? undefined;
  const now = useMinute();
  // The label follows the running clock, but the actions below are judged at the time of the last
  // reading. A card read at 20:58 that expires at 21:00 may thus be labelled as expired at 21:01
  // and keep its actions until it is read again.
  const status = card && giftCardLook(card, now).label;
  const seesCode = useCan(PERMISSIONS.GIFT_CARD_ISSUE);
  // Without the permission the title gets the masked code, and `onShare` is left out too, since
  // the picture prints the code in full.
  const name = card && (seesCode ? card.code : maskedCode(card.code));
  const [isSharing, setSharing] = useState(false);
  // The picture sheet stands outside the `canPayWith` check, so a new reading that ends the
  // actions doesn't close a sheet that is open.
  return (
    <RecordPage
      title={name ?? 'Gift card'}
      description={status}
      create={false}
      query={{ ...query, data: card }}
      errorLabel="No se pudo cargar la gift card."
    >
      {(shown) => (
        <>
          <DetailCard>
            <DetailRow icon={BadgeCheck} label="Estado" value={status ?? ''} />
            <DetailRow icon={Wallet} label="Saldo" value={formatCLP(shown.balance)} />
            <DetailRow icon={Gift} label="Saldo inicial" value={formatCLP(shown.initialBalance)} />
            {shown.expiresAt ? (
              <DetailRow
                icon={CalendarClock}
                label="Vencimiento"
                value={formatDate(shown.expiresAt)}
              />
            ) : null}
            <DetailRow icon={CalendarPlus} label="Emitida" value={formatDate(shown.createdAt)} />
          </DetailCard>
          {/* It may expire while somebody reloads it. */}
          {canPayWith(shown, onServiceClock(query.dataUpdatedAt)) ? (
            <GiftCardActions
              card={shown}
              reading={query}
              onShare={seesCode ? () => setSharing(true) : undefined}
            />
          ) : null}
          {isSharing ? <GiftCardImageSheet {...shown} onClose={() => setSharing(false)} /> : null}
        </>
      )}
    </RecordPage>
  );
}
