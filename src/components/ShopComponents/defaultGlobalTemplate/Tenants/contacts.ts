/** Where the brands of the retail group are found outside their shops. */
import type { TenantId } from '@/config/tenants/tenantIds';
import { publicDomain } from '@/platform/publicSite';

function contactsOf(tenantId: TenantId, telephone: string) {
  const domain = publicDomain(tenantId);
  const site = `https://${domain}`;
  return {
    domain,
    site,
    /** The shop's own address, as customers write it. */
    shop: `selvora.${domain}`,
    customerService: `${site}/kundeservice`,
    helpCentre: `https://hjaelp.${domain}`,
    storeFinder: `${site}/butikker`,
    contactForm: `${site}/kontakt`,
    mail: `kundeservice@${domain}`,
    telephone,
  };
}

export const marvik = contactsOf(2, '12 34 56 78');
export const lundo = contactsOf(3, '12 34 56 79');
export const kestrup = contactsOf(5, '12 34 56 80');

/** The company behind the three brands. */
export const retailGroup = {
  name: 'Kestrup Group A/S',
  formerName: 'Kestrup Varehuse A/S',
  registration: 'CVR-nr. 12 34 56 78',
  street: 'Havnegade 1',
  town: '8000 Aarhus C',
  dataProtectionSite: `${kestrup.site}/databeskyttelse`,
  dataProtectionMail: `databeskyttelse@${kestrup.domain}`,
  dataProtectionTelephone: '12 34 56 70',
  appMail: `app@${kestrup.domain}`,
};
