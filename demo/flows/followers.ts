/*
 * Lists the latest followers with their customer details, for the whole business or for the
 * caller's branch. Both routes share `answer`; a null branch id selects the rows that belong to no
 * branch.
 */
import { branchOf, need } from '../engine/access';
import type { Flow, Request } from '../engine/service';
import { rowsOf } from '../state';

const MOST_LISTED = 50;

export const followers: Flow = (api, service) => {
  const answer = (c: Request, branchId: string | null) => {
    const caller = c.get('caller');
    need(caller, 'CUSTOMERS_VIEW');
    const rows = rowsOf(service.state.followers, caller.tenant.id)
      .filter((follower) => follower.branchId === branchId)
      .sort((a, b) => b.since.localeCompare(a.since));
    // Rows whose customer is gone drop out after the cut, so fewer than 50 may come back while
    // `total` still counts every row.
    const items = rows.slice(0, MOST_LISTED).flatMap(({ customerId, since }) => {
      const customer = service.state.customers.get(customerId);
      if (!customer) return [];
      const { email, firstName, lastName } = customer;
      // Without a first name the last name is not used either.
      const name = firstName && [firstName, lastName].filter(Boolean).join(' ');
      return [{ customerId, name, email, since }];
    });
    return c.json({ total: rows.length, items });
  };

  api.get('/customers/followers', (c) => answer(c, null));
  api.get('/customers/branch-followers', (c) => answer(c, branchOf(c.get('caller'))));
};
