/** As wide as the tiles and a margin, in the middle of the screen. */
export const menuColumn = { width: '100%', maxWidth: { xs: 392, md: 544 }, mx: 'auto', p: 2 };
