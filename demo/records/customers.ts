/**
 * Keeps one customer of one business; of the personal details, only email is required.
 */
export type Customer = {
  id: string;
  tenantId: string;
  email: string;
  firstName: string | null;
  lastName: string | null;
  phone: string | null;
  rut: string | null;
};
