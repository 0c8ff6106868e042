import type { Page } from '@playwright/test';
import { addException } from '#demo/flows/teamAccess';
import { memberId } from '#demo/seed/people';
import type { Demo } from '#demo/startDemo';
import type { Member } from '#demo/state';
import { openScreen, storeSession } from './fixtures';

const ACCOUNTANT = 'nuevo@boldo.test';

/** Signed in as somebody who may see only the books. What the service received before is forgotten. */
export async function openAsAccountant(page: Page, demo: Demo, path: string) {
  const accountant = demo.state.members.get(memberId(ACCOUNTANT)) as Member;
  addException(demo.state, accountant, { permission: 'REPORTS_FINANCIAL_DETAILED', granted: true });
  await storeSession(page, demo, ACCOUNTANT);
  demo.switches.received.length = 0;
  await openScreen(page, path);
}
