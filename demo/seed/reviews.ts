/*
 * Adds a handful of product reviews for the restaurant, aged in whole days back from the service's
 * clock. The three newest are not published yet, the two older ones are.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { put } from '../state';
import { RESTAURANT } from './businesses';
import { productId } from './catalog';

const DAY_MS = 24 * 60 * 60_000;

/**
 * Read by position in `addReviews`, so a change of order here has to be repeated there. Customer
 * and comment may be null independently of each other.
 */
type SampleReview = [
  product: string,
  rating: number,
  customer: string | null,
  comment: string | null,
  daysAgo: number,
  isPublished: boolean,
];

const SAMPLE_REVIEWS: SampleReview[] = [
  ['Empanada de pino', 5, 'Sofía', 'Como las de mi abuela. Llegaron calentitas.', 1, false],
  ['Pastel de choclo', 2, 'Diego', 'Rico, pero llegó frío y una hora tarde.', 2, false],
  ['Torta tres leches', 4, null, null, 3, false],
  ['Empanada de pino', 4, 'María Fernanda', 'El pino, perfecto. La masa, un poco seca.', 9, true],
  ['Lomo a lo pobre', 5, 'Tomás', null, 15, true],
];

export function addReviews({ state, clock }: Service): void {
  for (const [product, rating, customerFirstName, comment, age, isPublished] of SAMPLE_REVIEWS) {
    // The age is part of the id because a product can have several reviews: Empanada de pino has
    // one of 1 day and one of 9. Two for the same product on the same day would collide.
    put(state.reviews, {
      id: idOf(`review ${product} ${age}`),
      tenantId: RESTAURANT,
      productId: productId(product),
      rating,
      customerFirstName,
      comment,
      isPublished,
      createdAt: new Date(clock.now().getTime() - age * DAY_MS).toISOString(),
    });
  }
}
