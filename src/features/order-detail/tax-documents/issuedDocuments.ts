import { type Infer, literal, string, type } from 'superstruct';
import { create } from 'zustand';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { maybe } from '@/core/device/storedShapes';

const issue = type({
  /** Nobody knows whether the document was issued. */
  isUnanswered: maybe(literal(true)),
  /** Missing as well where the service has one and doesn't say which. */
  documentId: maybe(string()),
  /** What it states. Only the device that had it issued knows. */
  totalAmount: maybe(string()),
});

/** What busy tills issue in a few days. */
const KEPT = 500;

type Issue = Infer<typeof issue>;

/**
 * What became of the orders' tax documents. It outlives the sheets and the app: nobody must be offered to issue a
 * second one, and a rejected one waits for somebody to try again.
 */
export const {
  useNotes: useIssuedDocuments,
  note: noteIssue,
  noteFirst: noteIssueFirst,
  whenRead: whenIssuesRead,
} = createDeviceNotes({
  name: 'kova-issued-documents',
  field: 'byOrder',
  value: issue,
  kept: KEPT,
});

export const issueOf = (orderId: string): Issue | undefined =>
  useIssuedDocuments.getState().byOrder[orderId];

/** Orders whose document is being issued, from whichever screen. After a crash, none is. */
export const useRunningIssues = create<Record<string, boolean>>()(() => ({}));
