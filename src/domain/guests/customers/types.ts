/** Somebody that the business sells to by name. */
export type Customer = {
  id: string;
  email: string;
  firstName?: string | null;
  lastName?: string | null;
  phone?: string | null;
};

export type CustomerInput = {
  email: string;
  firstName?: string;
  phone?: string;
};
