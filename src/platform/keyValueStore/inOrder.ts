import { oneAfterAnother } from './oneAfterAnother';

/** Side by side, the older text of a record could be the last to arrive. */
export const inOrder = (change: () => Promise<void>) => oneAfterAnother('write-behind', change);
