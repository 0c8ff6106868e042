import {
  addLine,
  cart,
  newOrders,
  openCheckout,
  setLine,
  shift,
  startCheckoutShift,
  switches,
} from '#tests/checkoutShift';
import { act, renderHook } from '@testing-library/react-native';
import { paymentMethodId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { followCart, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { leaveBranchBehind } from '@/domain/sales/cart/leaveBranchBehind';
import { showCartOfBusiness } from '@/domain/sales/cart/showCartOfBusiness';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import type { ActiveOrder } from '@/domain/sales/cart/types';
import type { ChargeFields } from '@/domain/sales/checkout/checkoutState';
import { changeQuantity } from '@/domain/sales/checkout/end/changeQuantity';
import { emptyCart } from '@/domain/sales/checkout/end/emptyCart';
import { giveUpCart } from '@/domain/sales/checkout/end/giveUpCart';
import { currentSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { NOTHING_SENT } from '@/domain/sales/checkout/sale-record/readSentCarts';
