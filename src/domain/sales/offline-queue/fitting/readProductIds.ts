import { readList, type SendRequest } from '../../requests/serverRecords';

/** Of all products that nobody has deleted. */
export async function readProductIds(request: SendRequest): Promise<ReadonlySet<string>> {
  const products = await readList(request, 'products');
  return new Set(products.map(({ id }) => id));
}
