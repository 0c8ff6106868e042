/*
 * Offers sharing, renewing and deleting for the cards of the stations. Sharing starts at once,
 * while the other two ask for confirmation first. A link that was read or renewed goes to onLink,
 * and failures of all three end in an error toast. The mutations live here, so the cards that get
 * this object share their pending flags.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import {
  useKdsDisplayLink,
  useRotateKdsDisplayLink,
} from '@/domain/kitchen/screens/kdsDisplayQueries';
import { useDeleteKdsScreen } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsDisplayLink, KdsScreen } from '@/domain/kitchen/screens/types';
import { confirmDestructive } from '@/ui';
import type { DisplayLink } from './DisplayLinkSheet';

/**
 * Taken from what the hook returns, so a new action reaches the cards without a second list to
 * keep.
 */
export type StationActions = ReturnType<typeof useStationActions>;

/** What the cards of the stations do, one at a time of each kind. */
export function useStationActions(branchId: string, onLink: (link: DisplayLink) => void) {
  const reading = useKdsDisplayLink();
  const renewal = useRotateKdsDisplayLink(branchId);
  const deletion = useDeleteKdsScreen(branchId);

  // Gets a request that is already running. If it fails, onLink is not called and the error goes
  // on to whoever called this.
  async function showLink({ id, name }: KdsScreen, answer: Promise<KdsDisplayLink>) {
    const { url } = await answer;
    onLink({ screenId: id, screenName: name, url });
  }

  // The success toast comes after the link was handed over, so a failed renewal shows neither.
  async function renew(screen: KdsScreen) {
    await showLink(screen, renewal.mutateAsync(screen.id));
    addToast({
      title: 'Enlace regenerado',
      description: 'El enlace anterior dejó de funcionar.',
      color: 'success',
    });
  }

  async function remove({ id }: KdsScreen) {
    await deletion.mutateAsync(id);
    addToast({ title: 'Pantalla eliminada', color: 'success' });
  }

  return {
    // Only reads the link and leaves earlier ones working, so there is nothing to confirm.
    share: (screen: KdsScreen) =>
      void showLink(screen, reading.mutateAsync(screen.id)).catch(showErrorToast),
    isSharing: reading.isPending,
    renew: (screen: KdsScreen) =>
      confirmDestructive({
        title: '¿Renovar el enlace de acceso?',
        message: `Los enlaces y QR anteriores de "${screen.name}" (TVs o pantallas ya abiertas) dejan de funcionar al instante.`,
        confirmLabel: 'Renovar enlace',
        // Nobody waits for this promise, so the catch is what makes a failure visible; without it
        // the rejection would go unhandled.
        onConfirm: () => void renew(screen).catch(showErrorToast),
      }),
    isRenewing: renewal.isPending,
    // The name is in the question because the button on each card reads the same.
    remove: (screen: KdsScreen) =>
      confirmDestructive({
        title: `¿Eliminar la estación "${screen.name}"?`,
        message:
          'Deja de recibir comandas y sus enlaces de pantalla para clientes dejan de funcionar. No se puede deshacer.',
        confirmLabel: 'Eliminar estación',
        onConfirm: () => void remove(screen).catch(showErrorToast),
      }),
    isRemoving: deletion.isPending,
  };
}
