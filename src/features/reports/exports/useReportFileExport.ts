/*
 * Downloads one report as a file and opens the share sheet with it. The hook runs the work through
 * useOneAtATime, remembers which format was asked for and turns a failure into a toast. The
 * download itself fetches a blob, reads it as base64, makes sure that the branch is still the same
 * and only then saves.
 */
import { useState } from 'react';
import { apiClient } from '@/core/api/apiClient';
import { DOWNLOAD_TIMEOUT_MS } from '@/core/api/httpClient';
import { readDataUrl } from '@/core/api/readDataUrl';
import { listParams } from '@/core/cache/listParams';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import { saveFile } from '@/ui';
import {
  base64FromDataUrl,
  type ExportFormat,
  exportFailure,
  exportFileName,
  FILE_TYPE,
} from './exportedFile';
import type { ExportTarget } from './exportTargets';

/** Has the service build files of one report, and hands them on. */
export function useReportFileExport() {
  const { run, isRunning } = useOneAtATime();
  // Never cleared after a run: job hides the old value as soon as isRunning is false.
  const [format, setFormat] = useState<ExportFormat | null>(null);

  const exportFile = async (
    target: ExportTarget,
    params: ReportRangeParams,
    next: ExportFormat,
  ) => {
    await run(async () => {
      setFormat(next);
      try {
        await downloadAndShare(target, params, next);
      } catch (error) {
        // Caught within the run, so a failed download ends in a toast and callers may ignore the
        // promise, as the buttons do.
        addToast({ ...exportFailure(httpStatusOf(error)), color: 'danger' });
      }
    });
  };

  return {
    /** Settles when the share sheet is done, whatever came of it. */
    exportFile,
    /** The format that is being built. */
    job: isRunning ? format : null,
  };
}

async function downloadAndShare(
  { path, file, label }: ExportTarget,
  params: ReportRangeParams,
  format: ExportFormat,
) {
  // Reads the store at each call. A value taken from a render would stay the same across the
  // awaits below and could never show a change of branch.
  const branchNow = () => useCurrentUserStore.getState().activeBranchId;
  const branchId = branchNow();
  const searchParams = listParams({ ...params, format });
  const options = { searchParams, timeout: DOWNLOAD_TIMEOUT_MS };
  const body = await apiClient.get(`reports/${path}/export`, options).blob();
  const base64 = base64FromDataUrl(await readDataUrl(body));
  // Compared after the last wait before sharing, so a switch during the download or the reading of
  // the blob is noticed, and the file is dropped.
  if (branchNow() !== branchId) {
    // The file doesn't say whose figures it holds.
    const title = 'Cambiaste de sucursal mientras se armaba el archivo';
    addToast({ title, description: 'Exportá el reporte de nuevo.', color: 'warning' });
    return;
  }
  await saveFile({
    ...FILE_TYPE[format],
    name: exportFileName(file, params, format),
    dialogTitle: `${label} · ${format.toUpperCase()}`,
    base64,
  });
}
