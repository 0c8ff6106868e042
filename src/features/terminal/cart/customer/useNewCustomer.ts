/*
 * Holds the fields of a new customer, sends them to the service and hands the resulting customer
 * to the caller. The answer may be a customer who already existed, and then the toast says so and
 * warns if the typed phone was not taken over.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { isEmail } from '@/core/text/isEmail';
import { customerDisplayName } from '@/domain/guests/customers/customerDisplayName';
import { useCreateCustomer } from '@/domain/guests/customers/customerQueries';
import type { Customer } from '@/domain/guests/customers/types';
import { spellingsOf } from '@/domain/guests/loyalty/identifierSpellings';

const NOTHING = { email: '', firstName: '', phone: '' };

export function useNewCustomer(onReady: (customer: Customer) => void) {
  const { fields, change } = useRecordForm(NOTHING);
  const { mutate, isPending } = useCreateCustomer();
  const email = fields.email.trim();
  // Checked on the trimmed email, the same value that is sent, so stray spaces around it do not
  // block creating.
  const canCreate = isEmail(email);
  return {
    fields,
    change,
    canCreate,
    isPending,
    create() {
      // Keyboard submits get here without passing the disabled button, so the check is repeated.
      if (!canCreate || isPending) return;
      const firstName = fields.firstName.trim();
      const phone = fields.phone.trim();
      // An empty text spreads to nothing, so a blank name or phone is absent from the request
      // instead of being sent as ''.
      mutate(
        { email, ...(firstName && { firstName }), ...(phone && { phone }) },
        {
          onSuccess({ customer, created }) {
            addToast(
              created
                ? { title: 'Cliente creado y asignado', color: 'success' }
                : { title: 'Cliente asignado', ...whatIsLeftOut(customer, phone) },
            );
            onReady(customer);
          },
        },
      );
    },
  };
}

/** The service changes nothing of a customer whom it knows by the e-mail. */
function whatIsLeftOut(known: Customer, phone: string): Omit<AddToastOptions, 'title'> {
  // Having typed no phone counts as known, as nothing was lost. Otherwise the first spellings are
  // compared, not the raw texts.
  const isKnown = !phone || spellingsOf(phone)[0] === spellingsOf(known.phone ?? '')[0];
  if (isKnown) return { color: 'success' };
  return {
    description: `${customerDisplayName(known)} ya tenía ficha: el teléfono ${phone} no se guardó en ella.`,
    color: 'warning',
  };
}
