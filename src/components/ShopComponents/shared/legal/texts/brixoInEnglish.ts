/*
 * Gives the English wording of the brand's terms, privacy notice and prize game texts, under the
 * same four export names as brixo.ts. A module that needs both languages must therefore rename the
 * imports or import each file as a namespace. The two files share the company record and call the
 * same helpers, but neither imports the other, so their sentences and constants are kept in step
 * by hand. As there, the strings are put together once on import, from the constants at the top
 * down to the articles.
 */
import { publicDomain } from '@/platform/publicSite';
import { mailLink } from '../legalArticle';
import type { LegalArticle } from '../legalArticle';
import { brixoCompany as company } from './companies';

/**
 * Takes the same argument as in brixo.ts, so that readers of either language are sent to the same
 * domain.
 */
const domain = publicDomain(6);
/**
 * The mailbox names stay Danish in the English text: they are real parts of the addresses and must
 * not be translated along with the sentences.
 */
const contact = mailLink(`kontakt@${domain}`);
/**
 * Needed in one sentence only, at the end of the payment section, where readers are sent first to
 * their bank and then here.
 */
const customerService = mailLink(`kundeservice@${domain}`);
/**
 * Reaches the notice for orders only. The game's notice writes the mailbox out again, which makes
 * four places to edit across both languages if it is renamed.
 */
const dataProtection = mailLink(`persondata@${domain}`);
/**
 * Only the visible half, in square brackets, may be reworded for English readers; the half in
 * parentheses is the target of the link.
 */
const dataAuthority = '[datatilsynet.dk](https://www.datatilsynet.dk)';

/**
 * Has seven sections where the Danish conditions have nine, because what is said about reserved
 * amounts is part of the payment section here. Compare the two by content, not by position: the
 * sixth section is about promotions here, but about reservations there. Periods such as the half
 * hour before food is thrown away appear in both and have to be changed together.
 */
export const conditions: LegalArticle = {
  title: 'Terms of trade of Brixo',
  sections: [
    {
      title: 'General',
      text: [
        'By using the app or ordering food from Brixo you accept these terms. We may change them without notice. The version that was in force when you ordered always applies to your order.',
        `Any questions? Write to ${contact}.`,
      ],
    },
    {
      title: 'Order and confirmation',
      text: [
        'The app confirms your order with its pickup time, and you get a receipt by e-mail. We have then received and accepted your order.',
        'On very busy days we may have to refuse an order because the restaurant cannot make any more.',
      ],
    },
    {
      title: 'Changes and cancellation',
      text: ['There is no right of withdrawal for food and drink. An order that has been sent cannot be cancelled.'],
    },
    {
      title: 'Pickup',
      text: [
        'You can only order for the same day. Your food is ready at the time on your receipt.',
        'Show the receipt with its order number in the app when you collect the food in the restaurant that you have chosen. You are welcome to eat it there, too.',
        'Food that has not been collected half an hour after the chosen time is thrown away. You still pay the full price.',
      ],
    },
    {
      title: 'Prices and payment',
      text: [
        'You pay our usual prices. They are in Danish kroner and include VAT and duties.',
        'You pay in the app when you order, with MobilePay or a card issued in a Nordic country. At present we charge no card fee. The invoice comes by e-mail.',
        'If the amount cannot be charged, we make your food all the same, and you pay when you collect it.',
        'When you approve a payment, the amount is reserved in your account and charged later. If your order is changed, it gets a new number and the amount is reserved anew.',
        `If an old reservation is not lifted, please contact the bank that issued your card, or our customer service at ${customerService}.`,
      ],
    },
    {
      title: 'Promotions and discount coupons',
      text: [
        'Promotions and coupons in the app have terms of their own, which stand beside the offer. Some promotions are valid in the restaurants only.',
      ],
    },
    {
      title: 'Complaints',
      text: [
        `If something is wrong with your food, please tell the restaurant that made it. You can also send a written complaint to ${contact}.`,
        'If we cannot agree, you can complain to the Danish Centre for Complaint Resolution. Read more at [forbruger.dk](https://www.forbruger.dk). Customers in other EU countries find help at [Forbruger Europa](https://www.forbrugereuropa.dk).',
      ],
    },
  ],
};

/**
 * Follows the order of the Danish rows, so the two arrays can be compared row by row: the third is
 * 'Erasure' here and 'Sletning' there. The map turns every pair into a titled section with a
 * single text. The title needs no ! because sections may go without one, as the first section of
 * gameRules does, whereas an entry of text has to be a string or a list.
 */
const rights = [
  ['Access', 'You have the right to see the data that we process about you.'],
  ['Rectification', 'You have the right to have wrong data about yourself corrected.'],
  ['Erasure', 'In special cases you have the right to have data erased before we would have done so ourselves.'],
  ['Restriction', 'In some cases you have the right to restrict the processing, so that we may only store the data.'],
  ['Objection', 'In some cases you have the right to object to our otherwise lawful processing.'],
  ['Data portability', 'In some cases you have the right to receive your data in a format that others can read.'],
  ['Complaint', `You can complain about our processing to the Danish data protection authority at ${dataAuthority}.`],
].map(([title, text]) => ({ title, text: [text!] }));

/**
 * Ends with the sections made from rights, so a right added to that array appears here without
 * further edits, after 'Profiling'. The order of the spread is the order of the sections. In
 * 'Storage' two periods apply side by side: an order collected on the 10th has its payment data
 * kept for 72 months, that is six years from the purchase, while the other personal data go on the
 * 16th. Both figures are also in the Danish policy and must agree with it.
 */
export const privacyPolicy: LegalArticle = {
  title: 'Privacy notice for orders',
  sections: [
    {
      title: 'Data controller',
      text: [
        `${company.name} is responsible for the personal data that you give us when you order.`,
        [company.name, company.street, company.town, company.registration, `Telephone ${company.telephone}`].join('\n'),
        `Please write to ${dataProtection} if you have any questions.`,
      ],
    },
    {
      title: 'What we use the data for',
      text: [
        [
          'to receive, make and hand over your order',
          'to take your payment',
          'to help you when you contact us or complain',
          'to comply with the law, such as the rules on bookkeeping',
        ],
      ],
    },
    {
      title: 'Legal basis',
      text: [
        'We process the data under article 6(1) of the General Data Protection Regulation:',
        [
          'point (b), since we have to fulfil our agreement with you',
          'point (c), since the law requires it of us',
          'point (f), since we have a legitimate interest in running and protecting the web shop',
        ],
      ],
    },
    { title: 'Data that we process', text: [['contact data', 'data about orders and payments', 'IP addresses']] },
    {
      title: 'Recipients',
      text: [
        'We pass data on only to:',
        [
          'the restaurant that makes your food',
          'the company that handles your payment',
          'suppliers that run our IT systems',
          'authorities, when the law requires it',
        ],
      ],
    },
    {
      title: 'Transfers outside the EU and the EEA',
      text: [
        'Two suppliers of IT support may have access to data from countries outside the EU and the EEA:',
        [
          'Nordhavn Support in India, under the EU’s standard contractual clauses (article 46 of the data protection regulation)',
          'Brightwell Services in the USA, certified under the agreement between the EU and the USA (article 45)',
        ],
      ],
    },
    { title: 'Source', text: ['We have the data from you.'] },
    {
      title: 'Storage',
      text: [
        'Data about orders and payments are kept for 72 months from the purchase, for the sake of bookkeeping. Other personal data are erased 6 days after you have collected your food.',
      ],
    },
    { title: 'Profiling', text: ['We do not use the data for profiling or automated decisions.'] },
    ...rights,
  ],
};

/**
 * The untitled first section holds three short entries rather than one paragraph, so the notice in
 * capitals stays a text by itself. Section numbers are part of the titles and match those of the
 * Danish rules, which lets a reader quote "section 4" in either language. Keep both the numbers
 * and the order the same when a section is added.
 */
export const gameRules: LegalArticle = {
  title: 'Rules of the prize game',
  sections: [
    { text: ['Updated 1 January 2027', 'READ THE RULES BEFORE YOU PLAY.', 'By taking part you accept these rules.'] },
    {
      title: '1. About the competition',
      text: [
        'Brixo is behind the game. The prizes are free dishes from the menu. You need not buy anything to take part, and a prize cannot be exchanged for money.',
        'You can play once a day, and so win one prize a day at most.',
        'If you win, we put the prize into your basket. It stays there for 72 hours. You get it by completing an order in the app. If there is nothing but the prize in your basket, the order costs 0 kr.',
      ],
    },
    {
      title: '2. Who may take part?',
      text: ['Everybody who has the app, except employees of the group, their households and those who run the game.'],
    },
    { title: '3. How do you take part?', text: ['Get the app and sign in. Then you can play.'] },
    {
      title: '4. How are the winners found?',
      text: ['The game itself decides whether you win, for instance by three of a kind. You know at once.'],
    },
    {
      title: '5. Final provisions',
      text: [
        'We may change or stop the game at any time. Danish law applies, and disputes are settled by the courts or a complaints board. We are not liable for prizes that went to the wrong person because somebody cheated.',
      ],
    },
  ],
};

/**
 * Refers to the privacy notice for orders for the meaning of the rights, so it depends on the rows
 * of rights and on the title of privacyPolicy, which it quotes in part. Rename or shorten either
 * and the last section has to follow. The controller's name, street and town come from the company
 * record as one sentence here, not as the block of lines used above.
 */
export const gamePrivacyPolicy: LegalArticle = {
  title: 'Privacy notice for the prize game',
  sections: [
    {
      text: [
        'Version of 1 January 2027',
        'This notice applies only to winners who then give us their e-mail address.',
        `${company.name}, ${company.street}, ${company.town}, is the data controller. Write to persondata@${domain}.`,
      ],
    },
    {
      title: 'How we process your e-mail address',
      text: [
        'We process nothing but your e-mail address. We have it from you and use it to give you your prize, under article 6(1)(b) of the General Data Protection Regulation.',
        'Only the suppliers that run our IT systems have access to it. It does not leave the EU and the EEA, and we do not use it for profiling. We erase it when the competition is over.',
      ],
    },
    {
      title: 'Your rights',
      text: [
        'You have the rights of access, rectification, erasure, restriction, objection and data portability, as the privacy notice for orders tells. You can complain to the Danish data protection authority at www.datatilsynet.dk.',
      ],
    },
  ],
};
