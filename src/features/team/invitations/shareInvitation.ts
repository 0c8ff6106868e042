/*
 * Puts the code and the address into one message and hands it to shareText. A failure is caught
 * and told in a toast, so callers can drop the promise.
 */
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import { shareText } from '@/ui';

type Shared = Pick<TeamInvitation, 'shortCode' | 'email'>;

const invitationShareMessage = ({ shortCode, email }: Shared) =>
  `Te invitaron al equipo. Ingresá a la app con este código: ${shortCode} (correo: ${email}).`;

export const shareInvitation = (invitation: Shared) =>
  shareText(invitationShareMessage(invitation)).catch((error) =>
    addToast(errorToast(error, 'No se pudo compartir el código')),
  );
