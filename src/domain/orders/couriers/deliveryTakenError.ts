/** What was offered to all couriers belongs to the one who took it first. */
export class DeliveryTakenError extends Error {
  override readonly name = 'DeliveryTakenError';

  constructor(readonly courierName: string | null) {
    super('A courier has taken the delivery');
  }
}
