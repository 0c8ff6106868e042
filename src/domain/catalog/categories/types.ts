export type CategoryInput = {
  name: string;
  description?: string | null;
  /** Null for one at the top. */
  parentId?: string | null;
  /** "#F97316" */
  color?: string | null;
  iconUrl?: string | null;
  /** The place of its lines on kitchen tickets. */
  ticketPriority?: number;
  /** Without one its lines go to the default kitchen printer. */
  printStation?: string | null;
  isActive?: boolean;
};

export type Category = Required<CategoryInput> & {
  id: string;
  /** Shown when there is no icon. */
  imageUrl: string | null;
  sortOrder: number;
  productCount: number;
};
