/** A slot of every week, which never crosses midnight. */
export type MenuSchedule = {
  id: string;
  /** 0 is Sunday. */
  dayOfWeek: number;
  /** Minutes of the day, as `endMinute`; 1440 is its end. */
  startMinute: number;
  endMinute: number;
};

/** A part of the catalogue that is sold at certain times. */
export type Menu = {
  id: string;
  name: string;
  /** A paused menu never applies. */
  isActive: boolean;
  /** The id names the entry, not the product. */
  products: { id: string; productId: string }[];
  schedules: MenuSchedule[];
};

/** The menu in force at a branch; null when the whole catalogue is sold. */
export type ActiveMenu = { menuId: string; name: string } | null;
