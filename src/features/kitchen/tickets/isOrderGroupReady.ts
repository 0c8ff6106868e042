export type KitchenTicket = {
  orderCreatedAt: string;
  items: readonly { kdsStatus: string }[];
};

/** An order without lines is not ready: there is nothing to hand over. */
export const isOrderGroupReady = ({ items }: Pick<KitchenTicket, 'items'>) =>
  items.length > 0 && items.every(({ kdsStatus }) => kdsStatus === 'READY');
