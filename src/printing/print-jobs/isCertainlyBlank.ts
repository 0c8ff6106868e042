import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import type { PrintJob } from './PrintJob';

/** Of a failed job. Stations say why, and where somebody has to look at the paper. */
export const isCertainlyBlank = ({ errorMessage }: Pick<PrintJob, 'errorMessage'>) =>
  Boolean(errorMessage) && !errorMessage?.endsWith(LOOK_FIRST);
