import { accountApi } from '@/core/api/accountApi';
import { addOnce } from '@/core/writes/addOnce';
import { isInvitationUsed } from '../rules/signInErrors';
import { listBusinesses } from './listBusinesses';

/** Answers the business without a session when an attempt whose answer was lost has joined it. */
export function joinBusinessOnce(code: string) {
  const target = `join-business:${code}`;
  return addOnce({
    target,
    attempt: target,
    doneText: 'Ya estás en el negocio.',
    isUnique: true,
    sent: code,
    list: listBusinesses,
    isLike: () => true,
    send: () => accountApi.join(code),
    isEcho: isInvitationUsed,
  });
}
