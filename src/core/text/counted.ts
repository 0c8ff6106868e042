import { formatQuantity } from './quantity';

/** "1 cajero", "2.000 cajeros" */
export const counted = (count: number, one: string, many: string) =>
  `${formatQuantity(count)} ${count === 1 ? one : many}`;
