/*
 * Starts scheduled tasks, synchronizations and tests on the server, with admin headers on each
 * request.
 */
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

export type TaskKind = 'frequently' | 'hourly' | 'daily';

export const scheduledTasksService = Object.freeze({
  /** All of them without a kind. */
  runScheduledTasks: (kind: TaskKind | null = null): Promise<unknown> =>
    httpClient.get(kind === null ? '/scheduled-tasks' : path`/scheduled-tasks/${kind}`, {
      params: { force: 1 },
      headers: asAdmin(),
      changes: true,
    }),
});

export const operationsService = Object.freeze({
  // Shares its address with runTest; the key in the body, type or typeOfTest, tells the two apart.
  // This one resolves to the whole response, runTest to the body alone.
  runSynchronization: (type: string): Promise<unknown> =>
    httpClient.post('/operations', { type }, { headers: asAdmin() }),

  runTest: (typeOfTest: string): Promise<{ request: unknown; response: unknown }> =>
    body(httpClient.post('/operations', { typeOfTest }, { headers: asAdmin() })),
});
