/** What a customer of the online store says about something bought there. */
export type StoreReview = {
  id: string;
  tenantId: string;
  productId: string;
  rating: number;
  customerFirstName: string | null;
  comment: string | null;
  isPublished: boolean;
  createdAt: string;
};
