import type { Flow } from '../engine/service';
import { orderNamed } from './orderBook';

export const orderSplits: Flow = (api, service) => {
  api.get('/pos-orders/:id/splits', (c) => {
    const { id } = orderNamed(service, c);
    const splits = [...service.state.orderSplits.values()].filter((one) => one.posOrderId === id);
    return c.json(splits.map(({ posOrderId, ...split }) => split));
  });
};
