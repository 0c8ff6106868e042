/*
 * Shows the grouped actions of an order in a bottom sheet, below a note on why products can't be
 * added, if there is one. Choosing an action calls the same onClose as dismissing the sheet, so
 * the menu doesn't stay over what the action opens.
 */
import { ActionGroups, Callout, PosBottomSheet } from '@/ui';
import type { OrderActionGroup } from './buildOrderActions';
import type { OrderActionSpecs } from './useOrderActionSpecs';

type OrderActionMenuProps = {
  visible: boolean;
  groups: readonly OrderActionGroup[];
  specs: OrderActionSpecs;
  /** Why no products can be added. */
  note?: string;
  onClose: () => void;
};

export const OrderActionMenu = ({
  visible,
  groups,
  specs,
  note,
  onClose,
}: OrderActionMenuProps) => (
  <PosBottomSheet visible={visible} title="Acciones de la orden" onClose={onClose}>
    {note ? <Callout title="Agregar productos" description={note} /> : null}
    <ActionGroups groups={groups} specs={specs} onChosen={onClose} />
  </PosBottomSheet>
);
