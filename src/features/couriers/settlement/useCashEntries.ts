import { useQueryClient } from '@tanstack/react-query';
import { errorToast } from '@/core/errors/errorToast';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { openTillIds } from '@/domain/till/openTillIds';
import {
  findBooked,
  type NewCashMovement,
  useCreateCashMovement,
} from '@/domain/till/useCreateCashMovement';
import { showDialog } from '@/ui';

/** Puts cash that belonged to closed tills into the books of the one that receives it. */
export function useCashEntries(tillId: string | undefined) {
  const client = useQueryClient();
  const { mutateAsync } = useCreateCashMovement(tillId ?? '');
  const mayEnter = useCan('POS_CASH_IN') && tillId !== undefined;

  async function enter(dto: NewCashMovement) {
    const sum = formatCLP(dto.amount);
    // Two people may close one account at once, and one of them has the money.
    const earlierTillIds = await openTillIds(client, tillId);
    if (await findBooked(client, earlierTillIds, dto).catch(() => undefined)) {
      addToast({ title: `El ingreso de ${sum} ya está registrado`, color: 'success' });
      return;
    }
    const isWanted = await showDialog({
      title: `¿${sum} entran a la caja de ahora?`,
      message: `${dto.reason}. Sin un ingreso registrado, ese dinero va a sobrar al cerrar.`,
      confirmLabel: 'Registrar ingreso',
      cancelLabel: 'No entran',
    });
    if (!isWanted) return;
    try {
      // A colleague, or an attempt without an answer, may have entered it.
      await mutateAsync({ dto, attempt: dto.reason, earlierTillIds });
      addToast({ title: `Ingreso de ${sum} registrado`, color: 'success' });
    } catch (error) {
      addToast({ ...errorToast(error, `El ingreso de ${sum} no se registró`), timeout: 0 });
    }
  }

  return async (entries: readonly NewCashMovement[]) => {
    if (!mayEnter) return;
    for (const entry of entries) await enter(entry);
  };
}
