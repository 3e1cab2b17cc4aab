/** The document that tells how to heat a dish. */
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { phone } from '@/platform/phone';
import { saveFile } from '@/platform/saveFile';
import { staticFileService } from '@/services/staticFileService';

const inAppWindow = 'location=no,closebuttoncaption=Close,toolbar=yes,enableViewportScale=yes';

/** The server's file is named after the dish, unless another name is given. */
export async function downloadHeatingInstructions(
  { id, name }: Pick<ProductNode, 'id' | 'name'>,
  file = `heating_instructions_${id}.pdf`,
): Promise<void> {
  const { mobile, tenantId } = appconfig;
  if (phone.present && tenantId === 2) {
    const address = `${mobile.getServerUrl()}/file-static/${encodeURIComponent(file)}?tenantId=${tenantId}`;
    phone.openInApp(address, inAppWindow);
    return;
  }
  const { data } = await staticFileService.downloadFile(file, tenantId);
  saveFile(data, `opvarmning_instruktioner_${name.replaceAll(' ', '_')}.pdf`);
}
