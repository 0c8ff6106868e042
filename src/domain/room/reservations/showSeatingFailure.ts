import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { MayBeTaken } from '../tables/refuseTakenTable';

const ELSEWHERE = 'Sentalos en una mesa libre.';
/** A waiter may have taken their order before anybody checked them in. */
const PERHAPS_THEIRS =
  'Si ya son ellos, seguí con esa cuenta. Si hay otra gente, elegí una mesa libre.';

/** The usual advice is meant for whoever has dishes in the cart. These guests stand at the door. */
export function showSeatingFailure(error: unknown) {
  // That is a question, which the page asks.
  if (error instanceof MayBeTaken) return;
  addToast({ ...errorToast(error), ...tableProblem(error) });
}

function tableProblem(error: unknown) {
  const code = extractErrorCode(error);
  if (code === 'TABLE_ALREADY_OCCUPIED') return { description: PERHAPS_THEIRS };
  // No reservation is ever deleted.
  const isGone = code === 'TABLE_NOT_IN_BRANCH' || httpStatusOf(error) === 404;
  return isGone && { title: 'La mesa ya no está en el salón', description: ELSEWHERE };
}
