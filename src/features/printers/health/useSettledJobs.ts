import { useState } from 'react';
import type { UnprintedJob } from './UnprintedJob';

/** What was settled on this screen stays hidden, also while the server still reports it. */
export function useSettledJobs() {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set());
  return {
    noteSettled: (jobId: string) => setIds((known) => new Set(known).add(jobId)),
    unsettled: (jobs: readonly UnprintedJob[]) => jobs.filter(({ id }) => !ids.has(id)),
  };
}
