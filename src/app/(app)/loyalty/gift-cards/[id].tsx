/*
 * Shows one gift card to people who may issue or redeem them, the same pair of keys as the list.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { GiftCardDetailPage } from '@/features/loyalty/gift-cards/GiftCardDetailPage';
import { useTextParams } from '@/shell/useTextParams';

export default function GiftCardDetailRoute() {
  const { id = '' } = useTextParams('id');
  const redirect = useRequireAnyPermission([
    PERMISSIONS.GIFT_CARD_ISSUE,
    PERMISSIONS.GIFT_CARD_REDEEM,
  ]);
  // Keyed by id, so another card starts with fresh page state.
  return redirect ? <Redirect href={redirect} /> : <GiftCardDetailPage key={id} id={id} />;
}
