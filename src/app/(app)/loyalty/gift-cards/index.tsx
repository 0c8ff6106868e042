/*
 * Lists gift cards. Either GIFT_CARD_ISSUE or GIFT_CARD_REDEEM is enough; LOYALTY_VIEW, used by
 * the sibling loyalty pages, is not asked for.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { GiftCardsListPage } from '@/features/loyalty/gift-cards/GiftCardsListPage';

export default function GiftCardsRoute() {
  const redirect = useRequireAnyPermission([
    PERMISSIONS.GIFT_CARD_ISSUE,
    PERMISSIONS.GIFT_CARD_REDEEM,
  ]);
  return redirect ? <Redirect href={redirect} /> : <GiftCardsListPage />;
}
