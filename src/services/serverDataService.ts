import { appconfig } from '@/config/appconfig';
import type { ServerData } from '@/domain/records/serverData';
import { httpClient } from './httpClient';
import { asAdmin, body } from './request';

export const serverDataService = Object.freeze({
  getServerData: (): Promise<ServerData> =>
    body(httpClient.get('/monitoring', { params: { tenantId: appconfig.tenantId }, expects: 'record' })),

  setServerData: ({ settingName, settingValue }: { settingName: string; settingValue?: unknown }): Promise<unknown> =>
    body(
      httpClient.post(
        '/monitoring',
        { tenantSetting: 1, tenantSettingName: settingName, tenantSettingValue: settingValue },
        { headers: asAdmin() },
      ),
    ),
});
