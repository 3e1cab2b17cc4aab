/** Addresses that the legal texts name. A link reads as the address it leads to. */
import { mailLink } from '../../../shared/legal/legalArticle';
import { retailGroup } from '../contacts';

export const webLink = (address: string): string => `[${address.replace(/^https:\/\/(www\.)?/, '')}](${address})`;
/**
 * For addresses kept without a scheme, such as a brand's shop.
 */
export const pageLink = (address: string): string => webLink(`https://${address}`);

export const authority = webLink('https://www.datatilsynet.dk');
export const complaintsPortal = '[(link)](https://naevneneshus.dk/start-din-klage/)';
export const complaintsCentre = 'Center for Klageløsning, Nævnenes Hus, Toldboden 2, 8800 Viborg';
export const euComplaints = webLink('https://www.forbrugereuropa.dk');
export const helpCentre = webLink(retailGroup.dataProtectionSite);
export const dataProtectionMail = mailLink(retailGroup.dataProtectionMail);
