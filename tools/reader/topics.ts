// The topics of the playground's reader and their verses. A card also shows the verses before, back to the beginning
// of the sentence, so each verse here must end a sentence.

interface TopicVerses {
  readonly id: string;
  readonly emoji: string;
  /** The Portuguese name, which is the key of its translations. */
  readonly name: string;
  readonly verses: string;
}

export const TOPICS: readonly TopicVerses[] = [
  {
    id: "ansiedade",
    emoji: "🌿",
    name: "Ansiedade",
    verses: "Phil 4:6, Matt 6:26, Matt 6:27, Matt 6:34, Ps 131:2, Ps 46:10, Prov 3:24, Phil 4:7",
  },
  {
    id: "coragem",
    emoji: "🦁",
    name: "Coragem",
    verses: "Ps 23:4, Ps 46:1, Phil 4:13, Ps 121:2, Ps 46:3, Prov 3:26, Ps 121:8",
  },
  {
    id: "gratidao",
    emoji: "🌻",
    name: "Gratidão",
    verses: "Ps 100:4, Ps 126:3, Ps 100:5, Ps 8:1, Ps 150:6, Phil 4:4, Eccl 3:13",
  },
  {
    id: "amor",
    emoji: "❤️",
    name: "Amor",
    verses: "1Cor 13:4, John 3:16, 1Cor 13:13, 1John 4:8, 1John 4:18, 1John 4:19, Rom 12:10, 1Cor 13:7",
  },
  {
    id: "esperanca",
    emoji: "🌅",
    name: "Esperança",
    verses: "Ps 126:5, Rom 12:12, Ps 23:6, Ps 126:6, Eccl 3:11, John 3:17, Jonah 2:2",
  },
  {
    id: "perdao",
    emoji: "🤝",
    name: "Perdão",
    verses: "Luke 15:20, Matt 6:14, Luke 15:24, Luke 15:7, Jonah 3:10, Matt 6:12, 1John 4:10",
  },
  {
    id: "paz",
    emoji: "🕊️",
    name: "Paz",
    verses: "Ps 23:2, Phil 4:7, Ps 133:1, Rom 12:18, Prov 3:17, Ps 46:10, Rom 12:21",
  },
  {
    id: "sabedoria",
    emoji: "🦉",
    name: "Sabedoria",
    verses: "Prov 3:5, Prov 3:6, Prov 3:14, Eccl 3:1, Ps 1:2, Rom 12:2, Prov 3:15, Ps 1:3",
  },
  {
    id: "familia",
    emoji: "🏡",
    name: "Família",
    verses: "Ps 127:3, Ps 133:1, Prov 3:3, Ps 127:1, Luke 15:31, Rom 12:15",
  },
  {
    id: "trabalho",
    emoji: "🌾",
    name: "Trabalho",
    verses: "Ps 127:2, Eccl 3:13, Phil 4:12, Rom 12:11, Eccl 3:22, Phil 4:11",
  },
  {
    id: "generosidade",
    emoji: "🎁",
    name: "Generosidade",
    verses: "Prov 3:27, Matt 6:4, Matt 6:21, Rom 12:13, Rom 12:20, Prov 3:10",
  },
  {
    id: "criacao",
    emoji: "🌍",
    name: "Criação",
    verses: "Gen 1:1, Gen 1:3, Ps 8:4, Matt 6:28, Gen 1:31, Ps 121:2",
  },
];
