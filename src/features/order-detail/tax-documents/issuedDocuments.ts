import { create } from 'zustand';

/** "unanswered": nobody knows whether the document was issued. */
type Issue = 'running' | 'unanswered' | { documentId: string } | undefined;

/**
 * What became of the orders' tax documents since the app started. It outlives the sheets: opening one
 * again must not offer to issue a second document.
 */
export const useIssuedDocuments = create<Record<string, Issue>>()(() => ({}));

export const noteIssue = (orderId: string, issue: Issue) =>
  useIssuedDocuments.setState({ [orderId]: issue });
