/*
 * Lists the reviews of the caller's business, newest first, and lets staff publish or hide one.
 * The list is filtered and sorted before the page is cut, so the total counts the matching reviews
 * and not just those on the page.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { limitOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { StoreReview } from '../records/reviews';
import { rowsOf } from '../state';

const moderation = z.strictObject({ isPublished: z.boolean() });

const reviewView = ({ tenantId, ...review }: StoreReview) => review;

/** The business decides which of its customers' opinions the online store shows. */
export const reviews: Flow = (api, service) => {
  api.get('/reviews', (c) => {
    need(c.get('caller'), 'CATALOG_VIEW');
    const { published, offset = '0' } = c.req.query();
    const rows = rowsOf(service.state.reviews, c.get('caller').tenant.id)
      .filter(({ isPublished }) => published === undefined || String(isPublished) === published)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
    const page = rows.slice(Number(offset), Number(offset) + limitOf(c));
    return c.json({ items: page.map(reviewView), total: rows.length });
  });

  api.patch('/reviews/:id', async (c) => {
    const caller = c.get('caller');
    need(caller, 'CATALOG_EDIT_PRODUCT');
    const review = service.state.reviews.get(c.req.param('id'));
    // Another business's review gets the same refusal as one that doesn't exist.
    const own = found(review?.tenantId === caller.tenant.id ? review : null, 'la reseña');
    return c.json(reviewView(Object.assign(own, await readBody(c, moderation))));
  });
};
