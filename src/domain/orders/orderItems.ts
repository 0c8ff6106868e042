import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import type { DraftItem, PosOrderItemDto } from './types';

/** A cart line as the server takes it. */
export const mapDraftItem = (line: DraftItem): PosOrderItemDto => ({
  productId: line.productId,
  quantity: line.quantity,
  unitPrice: line.unitPrice,
  ...(line.variantId && { variantId: line.variantId }),
  ...(line.notes && { notes: line.notes }),
  ...(line.measureQuantity !== undefined && { measureQuantity: line.measureQuantity }),
  ...(line.isOpenPrice && { openPrice: Number(line.unitPrice) }),
  ...(line.options.length > 0 && {
    options: line.options.map(({ optionId, quantity }) => ({
      modifierOptionId: optionId,
      ...(quantity > 1 && { quantity }),
    })),
  }),
  ...(line.bundleComponentSelections && {
    bundleComponentSelections: line.bundleComponentSelections.map(
      ({ bundleItemId, selectedVariantId }) => ({
        bundleItemId,
        ...(selectedVariantId && { selectedVariantId }),
      }),
    ),
  }),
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
