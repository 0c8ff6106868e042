/** A delivery that somebody cancels belongs to another courier by now, who took it or was given it. */
export class DeliveryTakenError extends Error {
  override readonly name = 'DeliveryTakenError';

  constructor(
    readonly courierName: string | null,
    /** From then on, nobody takes it away from them. */
    readonly isOut = false,
  ) {
    super('Another courier has the delivery');
  }
}
