/** The icons that no first page needs: AppIcon loads them when one of them is shown. */
export const moreIcons = {
  clock: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 7v5.3l3.5 2',
  cup: 'M6.5 9l1.3 11h8.4l1.3-11zM5 9h14M12 9l1.2-5.5H16',
  dip: 'M4 10h16l-2 8H6zM4 10q8-5 16 0',
  fries: 'M6 11l1.5 9h9L18 11M6 11q6 3 12 0M8 11V5M12 12V3.5M16 11V5',
  gift: 'M4 10h16v10H4zM3 6.5h18V10H3zM12 6.5V20M12 6.5C9 6.5 7.5 5.5 7.5 4.3S10.5 2 12 6.5c1.5-4.5 4.5-3.4 4.5-2.2S15 6.5 12 6.5z',
  info: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 11v5.5M12 7.7v.1',
  leaf: 'M5 19c0-9 5-13.5 14.5-14C20 14 15 19 8 17.5M5 19.5c1.5-4 4-7 8-9',
  meal: 'M3 13c0-3 2-4.5 5-4.5S13 10 13 13zM3 16.5h10M4 19.5h8M15.5 9l.8 10.5h3.4L20.5 9zM14.5 9h7M18 9l.6-4.5',
  search: 'M4.5 11a6.5 6.5 0 1 0 13 0a6.5 6.5 0 1 0-13 0M16 16l4.5 4.5',
  success: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8 12.3l2.8 2.8L16 9.8',
  warning: 'M12 4l9 16H3zM12 10v4.5M12 17.2v.1',
};
