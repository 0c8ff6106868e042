/*
 * Lists and adds the customers of a business. The e-mail identifies a customer within a tenant, so
 * adding one that is already there returns the existing row instead of making a second. Both
 * routes check the permission first and leave the tenant id out of what they return.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { limitOf } from '../engine/pages';
import { searchText } from '../engine/searchText';
import type { Flow } from '../engine/service';
import type { Customer } from '../records/customers';
import { findIn, put, rowsOf } from '../state';

const input = z.strictObject({
  email: z.email(),
  firstName: z.string().min(1).optional(),
  phone: z.string().min(1).optional(),
});

const customerView = ({ tenantId, ...customer }: Customer) => customer;

/**
 * Joining turns null fields into empty text, so a customer without a phone is not found by
 * searching for "null". One search can also span the first and the last name.
 */
const textOf = ({ firstName, lastName, email, phone, rut }: Customer) =>
  searchText([firstName, lastName, email, phone, rut].join(' '));

export const customers: Flow = (api, service) => {
  api.get('/customers', (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'CUSTOMERS_VIEW');
    const search = searchText(c.req.query('search'));
    const limit = limitOf(c, 'pageSize');
    const found = rowsOf(service.state.customers, tenant.id).filter((one) =>
      textOf(one).includes(search),
    );
    // Only the first page is served, but the totals cover all matches: 45 found with a limit of 20
    // give three pages.
    const meta = {
      page: 1,
      total: found.length,
      limit,
      totalPages: Math.ceil(found.length / limit),
    };
    return c.json({ items: found.slice(0, limit).map(customerView), meta });
  });

  api.post('/customers', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'CUSTOMERS_MANAGE');
    const { email, firstName = null, phone = null } = await readBody(c, input);
    // The same e-mail in another business belongs to a separate customer. Stored addresses are in
    // lower case, so the one received is lowered before comparing.
    const known = findIn(
      service.state.customers,
      (one) => one.tenantId === tenant.id && one.email === email.toLowerCase(),
    );
    // The known customer stays as it is; a name or phone sent along is not written to it. The
    // status 200 and created false tell this apart from a new one.
    if (known) return c.json({ customer: customerView(known), created: false });
    const customer = put(service.state.customers, {
      id: newId(),
      tenantId: tenant.id,
      email: email.toLowerCase(),
      firstName,
      lastName: null,
      phone,
      rut: null,
    });
    return c.json({ customer: customerView(customer), created: true }, 201);
  });
};
