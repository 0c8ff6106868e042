import { ERROR_CATALOG } from '@/core/errors/errorCatalog';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { filterNavigation } from '@/core/navigation/navFilter';
import { NAVIGATION_DATA, type NavGate } from '@/core/navigation/navigationData';
import { hasPermission, setPermissionEnforcement } from '@/core/permissions/grants';
import { type GrantMap, PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';

const KEYS = Object.keys(PERMISSIONS) as PermissionKey[];
const BRANCH = '5b0c0f0e-0000-4000-8000-000000000002';

/** The dearest user to ask about: every grant, and each of them through a list of branches. */
const grants: GrantMap = Object.fromEntries(
  KEYS.map((key) => [
    key,
    { scope: 'BRANCH_SCOPED', branchIds: ['5b0c0f0e-0000-4000-8000-000000000001', BRANCH] },
  ]),
);

const failures = Object.keys(ERROR_CATALOG).map((errorCode) => ({
  errorCode,
  status: 409,
  message: 'La operación no está permitida en este momento.',
}));

const gates: NavGate[] = NAVIGATION_DATA.flatMap((app) => [
  app,
  ...app.sections.flatMap((section) => section.items),
]);
const gateKeys = gates.map(({ permission, anyOf }) => permission ?? anyOf?.[0] ?? 'DASHBOARD_VIEW');

/** Results are counted, or the engine would leave out work that nobody reads. */
const tally = { found: 0 };

setPermissionEnforcement(true);

/** Each measures a whole table against plain look-ups of the same number of keys. */
export const benches: { name: string; run(): void; baseline(): void; limit: number }[] = [
  {
    name: 'permission question, user with every grant',
    run() {
      for (const key of KEYS) if (hasPermission(grants, key, BRANCH)) tally.found++;
    },
    baseline() {
      for (const key of KEYS) if (grants[key]) tally.found++;
    },
    limit: 20,
  },
  {
    name: 'error text look-up',
    run() {
      for (const error of failures)
        if (extractErrorMessage(error, { log: false }).title) tally.found++;
    },
    baseline() {
      for (const error of failures) if (ERROR_CATALOG[error.errorCode]) tally.found++;
    },
    limit: 20,
  },
  {
    name: 'navigation filter, user with every grant',
    run() {
      tally.found += filterNavigation(NAVIGATION_DATA, grants, BRANCH, 'DISTRIBUTED').length;
    },
    baseline() {
      for (const key of gateKeys) if (grants[key]) tally.found++;
    },
    limit: 20,
  },
];
