/** Records that belong to another one for good. They are found by it without a look at thousands of others. */
export class OwnedRows<T> extends Map<string, T> {
  readonly #ownerOf: (row: T) => string;
  readonly #byOwner = new Map<string, Map<string, T>>();

  constructor(ownerOf: (row: T) => string) {
    super();
    this.#ownerOf = ownerOf;
  }

  /** In the order in which they came. */
  of(ownerId: string): T[] {
    return [...(this.#byOwner.get(ownerId)?.values() ?? [])];
  }

  override set(id: string, row: T): this {
    const ownerId = this.#ownerOf(row);
    const siblings = this.#byOwner.get(ownerId) ?? new Map<string, T>();
    this.#byOwner.set(ownerId, siblings.set(id, row));
    return super.set(id, row);
  }

  override delete(id: string): boolean {
    const row = this.get(id);
    if (row !== undefined) this.#byOwner.get(this.#ownerOf(row))?.delete(id);
    return super.delete(id);
  }

  override clear(): void {
    this.#byOwner.clear();
    super.clear();
  }
}
