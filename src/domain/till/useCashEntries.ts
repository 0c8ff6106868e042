import { useQueryClient } from '@tanstack/react-query';
import { withinLimit } from '@/core/api/timeLimit';
import { isUncertain } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { showDialog } from '@/ui';
import { openTillIds } from './openTillIds';
import { findBooked, type NewCashMovement, useCreateCashMovement } from './useCreateCashMovement';

/** Over a silent line, the question would come while people are at something else. */
const LOOK_MS = 3000;

/** Puts cash that none of its sales has brought into the books of the till that receives it. */
export function useCashEntries(tillId: string | undefined) {
  const client = useQueryClient();
  const { mutateAsync } = useCreateCashMovement(tillId ?? '');
  const mayEnter = useCan('POS_CASH_IN') && tillId !== undefined;

  async function enter(dto: NewCashMovement): Promise<boolean> {
    const sum = formatCLP(dto.amount);
    // Two people may have to do with the same cash, and one of them has the money.
    const tillIds = openTillIds(client, tillId);
    const looking = tillIds.then((ids) => findBooked(client, ids, dto));
    if (await withinLimit(looking, { milliseconds: LOOK_MS }).catch(() => undefined)) {
      addToast({ title: `El ingreso de ${sum} ya está registrado`, color: 'success' });
      return true;
    }
    if (!(await showDialog(questionOf(dto)))) return false;
    try {
      // A colleague, or an attempt without an answer, may have entered it.
      await mutateAsync({ dto, attempt: dto.reason, earlierTillIds: await tillIds });
      addToast({ title: `Ingreso de ${sum} registrado`, color: 'success' });
      return true;
    } catch (error) {
      const failure = errorToast(error, `El ingreso de ${sum} no se registró`);
      addToast({ ...failure, ...(isUncertain(error) && unheard(sum)), timeout: 0 });
      return isUncertain(error);
    }
  }

  return {
    mayEnter,
    /**
     * Only people know whether it is in this drawer. The reason has to tell it from all others. Answers whether all of
     * it is in the books now.
     */
    async offer(entries: readonly NewCashMovement[]) {
      let isEntered = mayEnter;
      for (const entry of mayEnter ? entries : []) isEntered = (await enter(entry)) && isEntered;
      return isEntered;
    },
  };
}

/** What people have just recorded beside it is not in doubt. */
const unheard = (sum: string) => ({
  title: `Puede que el ingreso de ${sum} ya esté en la caja`,
  description: 'La respuesta no llegó. Mirá los movimientos antes de anotarlo de nuevo.',
});

const questionOf = ({ amount, reason }: NewCashMovement) => ({
  title: `¿${formatCLP(amount)} entran a la caja de ahora?`,
  message: `${reason}. Sin un ingreso registrado, ese dinero va a sobrar al cerrar.`,
  confirmLabel: 'Registrar ingreso',
  cancelLabel: 'No entran',
});
