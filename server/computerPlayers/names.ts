export const COMPUTER_PLAYER_NAMES = [
  ...['Ada', 'Amir', 'Anouk', 'Ben', 'Bruno', 'Carla', 'Chloe', 'Dario', 'Dora', 'Eli', 'Emma', 'Felix'],
  ...['Fiona', 'Gus', 'Hanna', 'Hugo', 'Ida', 'Ivan', 'Jade', 'Jonas', 'Kira', 'Leo', 'Lina', 'Lou'],
  ...['Mara', 'Marco', 'Mia', 'Milo', 'Nadia', 'Nico', 'Nora', 'Oscar', 'Paula', 'Pedro', 'Rosa', 'Sam'],
  ...['Sofia', 'Theo', 'Tina', 'Uma', 'Vera', 'Viktor', 'Wanda', 'Yara', 'Yusuf', 'Zoe'],
];
