/** What the brands show of the choices in a dish differently, beside the switches of the tenant's configuration. */
import { appconfig } from '@/config/appconfig';

export interface ChoiceRules {
  /** What a size or a kind of bread costs more stands beside it. */
  readonly pricesSingleChoices: boolean;
  /** Stands behind an ingredient that was unticked. */
  readonly leftOutText?: string;
  /** Sides and drinks tell what they are, and what the till adds. */
  readonly describesProducts: boolean;
  /** What the customer can take any number of. */
  readonly amounts: {
    readonly priceText: (price: string) => string;
    /** Units that are free have no price. */
    readonly pricesFreeUnits: boolean;
    readonly hasPictures: boolean;
  };
  /** What a group of a menu is about stands below its name. */
  readonly showsGroupDetails: boolean;
  /** Groups of a menu that offer a single product are not opened, and empty ones are not shown. */
  readonly hidesWhatIsFixed: boolean;
}

const brixo: ChoiceRules = {
  pricesSingleChoices: true,
  describesProducts: false,
  amounts: { priceText: (price) => `${price} kr. pr stk`, pricesFreeUnits: true, hasPictures: false },
  showsGroupDetails: true,
  hidesWhatIsFixed: false,
};
const vorlen: ChoiceRules = {
  pricesSingleChoices: false,
  leftOutText: '(fravalgt)',
  describesProducts: true,
  amounts: { priceText: (price) => `+${price}`, pricesFreeUnits: false, hasPictures: true },
  showsGroupDetails: false,
  hidesWhatIsFixed: true,
};

export const choiceRules = (): ChoiceRules => (appconfig.tenantId === 100 ? vorlen : brixo);
