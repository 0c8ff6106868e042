/*
 * Maps the desk name in a task to the function that opens it, and passes the whole task on.
 * Openers pick out the fields they need, so callers deal with one signature.
 */
import { openIssueDesk, openReloadDesk } from './cardDesks';
import {
  openChargeDesk,
  openPickupDesk,
  openRoundDesk,
  openSplitDesk,
  openTabDesk,
} from './cartDesks';
import type { Desk, DeskName, Task } from './Desk';
import {
  openLineDiscountDesk,
  openMovementDesk,
  openRefundDesk,
  openVoidDesk,
} from './givingDesks';
import { openAcceptanceDesk } from './openAcceptanceDesk';
import {
  openOrderDesk,
  openPartsDesk,
  openPrepayDesk,
  openSharedOrderDesk,
  openTableDesk,
} from './orderDesks';
import {
  openCountDesk,
  openDeliveryDesk,
  openProductionDesk,
  openReceiptDesk,
  openTransferDesk,
} from './stockDesks';

/**
 * The Record type demands an entry for each DeskName, so a new name does not compile until its
 * opener is added here, and a lookup by a typed name finds a function.
 */
const DESKS: Record<DeskName, (task: Task) => Promise<Desk>> = {
  charge: openChargeDesk,
  split: openSplitDesk,
  tab: openTabDesk,
  pickup: openPickupDesk,
  round: openRoundDesk,
  order: openOrderDesk,
  'shared order': openSharedOrderDesk,
  parts: openPartsDesk,
  table: openTableDesk,
  prepay: openPrepayDesk,
  acceptance: openAcceptanceDesk,
  'new gift card': openIssueDesk,
  reload: openReloadDesk,
  refund: openRefundDesk,
  void: openVoidDesk,
  'line discount': openLineDiscountDesk,
  movement: openMovementDesk,
  receipt: openReceiptDesk,
  delivery: openDeliveryDesk,
  count: openCountDesk,
  production: openProductionDesk,
  transfer: openTransferDesk,
};

export const openDesk = (task: Task): Promise<Desk> => DESKS[task.desk](task);
