import type { DishWishes } from '@/domain/orders/dishWishes';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { ComboPart } from '@/domain/orders/types';

export type KdsScreenType = 'KITCHEN' | 'BAR' | 'EXPEDITOR' | 'CUSTOM';

/** A station: one board of the kitchen. */
export type KdsScreen = {
  id: string;
  name: string;
  type: KdsScreenType;
  /** Null: the whole business, so it is offered at every branch. */
  locationId: string | null;
  /** None: the products of all categories. */
  filterCategoryIds: string[];
  /** None: all dining modes. */
  filterDiningModes: DiningMode[];
  /** Free-form: whoever writes it keeps the keys that it doesn't know. */
  configJson: Record<string, unknown>;
  isActive: boolean;
};

/** The server makes new stations active. */
export type KdsScreenBody = Omit<KdsScreen, 'id' | 'isActive'> & { isActive?: boolean };

/** "RECALLED" is sent back to be made again after it was ready. */
export type KdsItemStatus = 'PENDING' | 'IN_PROGRESS' | 'READY' | 'RECALLED';

/** What every line of a board tells of its order. */
type OrderFields = {
  orderId: string;
  orderNumber: number | null;
  tableCode: string | null;
  diningMode: DiningMode | null;
  orderCreatedAt: string;
  orderName: string | null;
  orderNotes: string | null;
};

export type KdsItem = OrderFields &
  Partial<DishWishes> & {
    id: string;
    kdsStatus: KdsItemStatus;
    quantity: number;
    /** Of what is sold by weight. */
    measureQuantity?: string | null;
    measureUnit?: string | null;
    productNameSnapshot: string;
    variantNameSnapshot: string | null;
    /** `isRemoval` where the name is that of an ingredient which is left out. */
    options: { quantity: number; optionNameSnapshot: string; isRemoval?: boolean }[];
    components: ComboPart[];
  };

/** A ticket: the lines of one order on a board. */
export type KdsOrder = OrderFields & { items: KdsItem[] };

/** Opens the pickup display of a station without signing in. */
export type KdsDisplayLink = { token: string; url: string };

export type KdsDisplayBranding = {
  businessName?: string | null;
  branchName?: string | null;
  logoUrl?: string | null;
  accentColor?: string | null;
};

export type KdsPickupTicket = { orderNumber: number | null; since: string };

export type KdsCustomerBoard = { preparing: KdsPickupTicket[]; ready: KdsPickupTicket[] };
