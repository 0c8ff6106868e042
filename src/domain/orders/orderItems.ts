import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { sentWishes } from './dishWishes';
import type { DraftItem, PosOrderItemDto } from './types';
import type { Whole } from './Whole';

/** What only the device needs of a line, to show and price it. */
type KeptHere =
  | 'localId'
  | 'name'
  | 'pricedIn'
  | 'depositAmount'
  | 'taxRate'
  | 'modifierFreeQuota'
  | 'modifierFreePoolQuota'
  | 'measureUnit'
  | 'isOpenPrice'
  | 'bundleSummary'
  | 'bundleParts';

/** Whatever else a line gets has to be in the request. */
type Ordered = Pick<PosOrderItemDto, Exclude<keyof DraftItem, KeptHere>>;

/** A cart line as the server takes it, which refuses fields that are empty. */
export const mapDraftItem = (
  line: Omit<DraftItem, 'localId'>,
): Whole<Omit<PosOrderItemDto, 'offlineId'> & Ordered> => ({
  productId: line.productId,
  quantity: line.quantity,
  unitPrice: line.unitPrice,
  variantId: line.variantId || undefined,
  ...sentWishes(line),
  measureQuantity: line.measureQuantity,
  openPrice: line.isOpenPrice ? Number(line.unitPrice) : undefined,
  options: line.options.length > 0 ? line.options.map(sentOption) : undefined,
  bundleComponentSelections: line.bundleComponentSelections?.map(
    ({ bundleItemId, selectedVariantId }) => ({
      bundleItemId,
      ...(selectedVariantId && { selectedVariantId }),
    }),
  ),
});

const sentOption = ({ optionId, quantity }: DraftItem['options'][number]) => ({
  modifierOptionId: optionId,
  ...(quantity > 1 && { quantity }),
});

/** A round for an open order. Sent again, it carries the same ids and is not added twice. */
export const buildRoundAddItems = (
  lines: readonly DraftItem[],
  roundCommitId: string,
): PosOrderItemDto[] =>
  lines.map((line) => ({
    ...mapDraftItem(line),
    offlineId: derivePaymentOfflineId(roundCommitId, line.localId),
  }));
