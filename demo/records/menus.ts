export type Menu = {
  id: string;
  tenantId: string;
  name: string;
  isActive: boolean;
  products: { id: string; productId: string }[];
  /** Every week; 0 is Sunday, and minutes count from midnight. */
  schedules: { id: string; dayOfWeek: number; startMinute: number; endMinute: number }[];
  deletedAt: string | null;
};

/** The menu of one date, which beats the weekly slots once published. */
export type MenuPlan = {
  id: string;
  tenantId: string;
  menuId: string;
  date: string;
  mealPeriod: string;
  startMinute: number;
  endMinute: number;
  /** Null: every branch. */
  locationId: string | null;
  notes: string | null;
  isPublished: boolean;
  deletedAt: string | null;
};
