import type { FightReport } from '../FightReport.ts';

const TAG = '[ReportPlayerLog]';

/** For developers: reports that carry a log of the server are written to the console. */
export const ReportPlayerLog = {
  println(log: string | undefined, report: FightReport) {
    if (!log) return;
    console.log(TAG, 'start');
    console.log(JSON.stringify(report, (key, value) => (key === 'log' ? undefined : (value ?? undefined))));
    console.log(TAG, 'end');
  },
};
