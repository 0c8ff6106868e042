/*
 * Gives testRights the office side of the app: settings, team, loyalty, the online pages and the
 * reports. The callback runs once, after the lunch has been set up, and testRights then visits the
 * places it returns as each role. Their order here is the order of the blocks in the snapshot. A
 * place without sheets is only opened and read, while a sheet has its steps carried out on a page
 * opened anew.
 */
import './OnePage';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { reportPath, reportRows } from '@/core/navigation/reports';
import { firstOf } from './firstOf';
import { testRights } from './testRights';

testRights(({ giftCards }) => {
  // Looked up inside the callback because the id comes from the state of the demo that is running,
  // which doesn't exist yet while this module loads.
  const card = firstOf(giftCards, ({ code }) => code === SAMPLE_CARDS.full).id;
  // A part, such as the role's reports, is listed with only what its press added to the page;
  // other sheets are listed with all that is on offer then. The reports at the end follow
  // reportRows, so a row added there brings a block of its own and changes the snapshot.
  return [
    { name: 'Settings', path: '/settings' },
    { name: 'Reports', path: '/reports' },
    {
      name: 'Report files',
      path: '/reports/export',
    },
    { name: 'Website', path: '/online/website' },
    { name: 'Loyalty program', path: '/loyalty/programs' },
    { name: 'Gift cards', path: '/loyalty/gift-cards' },
    {
      name: 'Gift card',
      path: `/loyalty/gift-cards/${card}`,
    },
    {
      name: 'Colleague',
      path: `/team/${memberId('caja@boldo.test')}`,
    },
    { name: 'Roles', path: '/team/roles' },
    {
      name: 'Role',
      path: `/team/roles/${roleId('Caja')}`,
      sheets: [
        {
          name: 'reports',
          steps: [/^Reportes, /],
          isPart: true,
        },
      ],
    },
    {
      name: 'Invitations',
      path: '/team/invitations',
      sheets: [{ name: 'one of them', steps: [/^Invitación a /] }],
    },
    { name: 'Identity', path: '/settings/general' },
    {
      name: 'Branches',
      path: '/settings/branches',
      sheets: [{ name: 'a branch', steps: [/^Boldo Centro/] }],
    },
    {
      name: 'Payment methods',
      path: '/settings/payment-methods',
    },
    { name: 'Taxes', path: '/settings/taxes' },
    {
      name: 'Printers',
      path: '/settings/printers',
      sheets: [
        {
          name: 'more',
          steps: ['Opciones avanzadas'],
          isPart: true,
        },
      ],
    },
    { name: 'Terminal’s settings', path: '/settings/apps/pos' },
    { name: 'Own account', path: '/account' },
    { name: 'Branches to work in', path: '/select-branch' },
    { name: 'Team', path: '/team' },
    { name: 'Branch’s store', path: '/online/store' },
    { name: 'Couriers', path: '/online/couriers' },
    { name: 'Followers', path: '/online/followers' },
    { name: 'Loyalty', path: '/loyalty' },
    { name: 'Points', path: '/loyalty/history' },
    { name: 'Opening hours', path: '/settings/hours' },
    { name: 'Branch’s settings', path: '/settings/branch' },
    { name: 'Apps', path: '/settings/apps' },
    { name: 'Print queue', path: '/settings/print-queue' },
    { name: 'Document numbers', path: '/settings/sequences' },
    { name: 'Integrations', path: '/settings/integrations' },
    { name: 'Audit log', path: '/settings/audit' },
    { name: 'Advice', path: '/reports/insights' },
    ...reportRows.map(({ name }) => ({ name: `Report: ${name}`, path: reportPath(name) })),
  ];
});
