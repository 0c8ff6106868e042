/** What a customer says about something bought. */
export type StoreReview = {
  id: string;
  /** From 1 to 5 stars. */
  rating: number;
  customerFirstName: string | null;
  comment: string | null;
  createdAt: string;
  /** Only then the online store shows it. */
  isPublished: boolean;
};

type Rated = Pick<StoreReview, 'rating'>;

/** With one decimal; null without reviews. */
export function promedioEstrellas(reviews: readonly Rated[]): number | null {
  if (reviews.length === 0) return null;
  const sum = reviews.reduce((stars, { rating }) => stars + rating, 0);
  return Math.round((sum * 10) / reviews.length) / 10;
}

/** Somebody should answer to it before others read it. */
export const esCritica = ({ rating }: Rated) => rating <= 2;
