/*
 * Checks the way from a mail's body to its shown text. GetMailDefine picks the table row,
 * GetEmailInfoByMailInfo unpacks the body into lists of arguments, and OnTextFormat puts these
 * into the tokens of the row's texts. Some tests pin single cases, while others walk through the
 * enums and tables, so a new mail type or battle type without a matching row or argument fails
 * here. The rest feed in broken bodies, markup and unsorted battles.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using Tables;
using static Protomsg.BRExtraType;

namespace Client.Tests;

public sealed class MailTextTests : MailTest
{
    /// <summary>
    /// The number in a token picks the argument. Coordinates are divided by 6000, so 12000,6000
    /// gives X:2 Y:1, and percentages come in tenths, so 125 gives 12.5%. In a list of players a
    /// bar parts the players and a comma parts guild from name, with no brackets for an empty
    /// guild. Inserted text is not searched for tokens again. A missing argument or an id without a
    /// row gives nothing, except that a monster's unknown number is shown; with no arguments at all
    /// the text stays as it is.
    /// </summary>
    [Theory]
    [InlineData("{0} at {coordinate_1}", "Ann;12000,6000", "Ann at X:2 Y:1")]
    [InlineData("{percentage_0} {percentage_1}", "125;100", "12.5% 10%")]
    [InlineData("{amount_0}", "14354", "14,354")]
    [InlineData("{playerNames_0}", "ABC,Ann|,Bo", "[ABC]Ann, Bo")]
    [InlineData("{name_0} and {1}", "{1}{name_1}};Bo", "{1}{name_1}} and Bo")]
    [InlineData("{monster_0}, {monster_1}, {monster_2}", "1001;A,b;7", "Barbarians, A,b, Unknown foe (7)")]
    [InlineData("{reasonForLeaving_0}", "104", "Not active enough")]
    [InlineData("{other_0}", "as it is", "as it is")]
    [InlineData("{name_3}", "a;b", "")]
    [InlineData("{temple_0}", "999999", "")]
    [InlineData("{item_0}", "x", "")]
    [InlineData("{name_0} {1}", "", "{name_0} {1}")]
    public void Tokens_show_their_arguments(string text, string arguments, string shown) =>
        Assert.Equal(shown, EmailProxy.OnTextFormat(text, arguments.Split(';', StringSplitOptions.RemoveEmptyEntries)));

    [Theory]
    [InlineData(KBrextraTypeMarch, true, 1, 200002)]
    [InlineData(KBrextraTypeMarch, true, 2, 200003)]
    [InlineData(KBrextraTypeGuildMarch, true, 1, 200004)]
    [InlineData(KBrextraTypeGuildMarch, false, 2, 200020)]
    [InlineData(KBrextraTypeCastle, true, 1, 200015)]
    [InlineData(KBrextraTypeCastle, false, 1, 200017)]
    public void A_reports_row_follows_from_the_players_part(BRExtraType part, bool leads, int battles, int key)
    {
        // Id 2 stands for another player, so the same kind of march can be led by the player or
        // merely joined. A lone march gives row 200002 for one battle and 200003 for two.
        var own = Side(part, new BRExtraMarch { PlayerId = leads ? (ulong)Rid : 2 });
        var mail = new EmailInfo(Report(BattleType.KBattleTypeCastle, own, own, battles));
        Assert.Equal(key, EmailProxy.GetMailDefine(mail)!.key);
    }

    [Fact]
    public void Every_kind_of_battle_has_titles_and_a_subtitle_that_can_be_filled()
    {
        var ids = Data.All<BattleMailDefine>().Select(row => row.ID);
        // GetValues sorts upwards, so Skip(1) drops the lowest value, which has no row. A battle
        // type added without a row breaks the equality.
        Assert.Equal(System.Enum.GetValues<BattleType>().Select(type => (int)type).Skip(1), ids.Order());
        foreach (var type in ids.Cast<BattleType>())
        {
            var place = Side(KBrextraTypeTemple, new BRExtraTemple { ConfigId = 1001, GuildName = "Oak" });
            // From 203 on, the place itself can be the player's side; below that, a castle and a
            // rally led by the player are tried instead. With one and two battles each, that makes
            // six or eight reports per type.
            BREntity[] parts = (int)type >= 203
                ? [Own(KBrextraTypeMarch, 1), Own(KBrextraTypeGuildMarch, 1), place]
                : [Own(KBrextraTypeMarch, 1), Own(KBrextraTypeGuildMarch, Rid), Own(KBrextraTypeGuildMarch, 1), Own(KBrextraTypeCastle, 1)];
            foreach (var (own, battles) in parts.SelectMany(own => new[] { (own, 1), (own, 2) }))
            {
                var mail = EmailProxy.GetEmailInfoByMailInfo(Report(type, own, place, battles));
                var row = EmailProxy.GetMailDefine(mail)!;
                // Report builds defeats, for which the second name of the row is expected.
                Assert.Equal(row.l_nameID[1], EmailProxy.GetBattleTitleId(mail, row));
                AssertFilled(row.key, row.l_subheadingID, mail.emailContent!.subTitleContents);
            }
        }

        static BREntity Own(BRExtraType type, long id) => Side(type, new BRExtraMarch { PlayerId = (ulong)id, PlayerName = "Ann" });
    }

    [Fact]
    public void Every_row_can_be_filled_from_its_body_and_every_body_has_a_row()
    {
        // Filled writes 1001 into most id fields, so the tables need rows under that number for
        // the lookups to find a name.
        Row(1001, new TempleDefine { id = 1001, name = 101100, level = 1 });
        Row(1001, new PassDefine { id = 1001, name = 101100 });
        Row(1001, new PriceDefine { l_nameID = 101100 });
        Row(1001, new ActivityDefine { id = 1001, l_nameID = 101100, allianceleaderboard = 1001 });
        Row(1001, new RankingDefine());
        foreach (var type in System.Enum.GetValues<MailType>().Where(type => type != MailType.KMailBattleReport))
        {
            // An empty Any still yields a body of the class that belongs to the mail type, or null
            // where there is none. That empty body serves as the pattern for Filled, and its
            // filled form is packed into the mail that is tested.
            var empty = new MailInfo { MailType = (uint)type, Content = new Any() };
            var body = EmailProxy.GetContent(new EmailInfo(empty)).content;
            var mail = EmailProxy.GetEmailInfoByMailInfo(body == null ? empty : Mail(1, type, Filled(body)));
            var (row, content) = (EmailProxy.GetMailDefine(mail), mail.emailContent!);
            // A type with neither body nor row is passed over, but a row without a body is still
            // checked below.
            Assert.True(body == null || row != null, $"{type} has no row.");
            if (row == null)
                continue;

            AssertFilled(row.key, row.l_nameID[0], content.titleContents);
            AssertFilled(row.key, row.l_subheadingID, content.subTitleContents, content.TargetType);

            // The marker's body brings arguments of its own.
            AssertFilled(row.key, row.l_mesID, type == MailType.KMailGuildAddLabel ? [",Ann", "Rally", ""] : content.emailContents);
        }
    }

    [Fact]
    public void Rewards_in_a_letter_of_an_older_world_are_those_of_the_first_days()
    {
        const int FirstDays = 3260033;
        var mail = EmailProxy.GetEmailInfoByMailInfo(Mail(1, MailType.KMailActivityOpenServerReward, new CommonMailContent()));
        Assert.Equal(Text(FirstDays), EmailProxy.OnTextFormat(Text(EmailProxy.GetMailDefine(mail)!.l_subheadingID), mail.emailContent!.subTitleContents));
    }

    [Fact]
    public void A_body_that_cannot_be_read_loses_only_itself()
    {
        // Two bytes of 0xff are a field tag that never ends, so no message class can parse them.
        // Key 99 adds a type without a row.
        var broken = Data.All<MailDefine>().Select(row => row.key).Append(99).Select(key => new MailInfo
        {
            Id = (ulong)key, MailType = (uint)key, Content = new Any { Value = ByteString.CopyFrom(0xff, 0xff) },
        });
        // Opens the mailbox with an empty list; until then, new mails would be held back.
        Enter();
        foreach (var mail in broken.Append(Mail(7, MailType.KMailBattleReport, new BattleMail { BattleReport = { new BattleReport() } })))
            Receive(new MsgGS2CLMailNewNotice { Mail = mail });

        // The two extra mails are the one of type 99 and the battle report without sides. Each
        // must stay in the box, with no arguments.
        Assert.Equal(Data.All<MailDefine>().Count + 2, Box.GetEmails.Count);
        Assert.All(Box.GetEmails.Values, mail => Assert.Empty(EmailProxy.GetContent(mail).emailContents));
    }

    [Fact]
    public void What_a_player_wrote_is_no_markup()
    {
        const string Hostile = "<size=500><href=evil>x</href>";
        foreach (var mail in new[] { Letter(1, subject: Hostile), Skirmish(Hostile) }.Select(EmailProxy.GetEmailInfoByMailInfo))
        {
            var shown = EmailProxy.OnTextFormat(Text(EmailProxy.GetMailDefine(mail)!.l_subheadingID), mail.emailContent!.subTitleContents);
            // A tag needs a letter or a slash right after its bracket. The word joiner U+2060
            // prevents that unseen, and once it is taken out the player's text must be whole.
            Assert.DoesNotMatch("<[a-z/]", shown);
            Assert.EndsWith(Hostile, shown.Replace("\u2060", ""), StringComparison.Ordinal);
        }
    }

    [Fact]
    public void A_report_sorts_its_battles_and_groups_its_changes()
    {
        var report = new BattleMailInfo(new BattleMail
        {
            BattleReport = { new BattleReport { StartTime = 9 }, new BattleReport { StartTime = 3 } },
            TroopDelta =
                { new[] { (8, 1), (2, 2), (8, 3) }.Select(each => new BRTroopDelta { Time = each.Item1, TroopNumDelta = each.Item2 }) },
        });

        Assert.Equal([3L, 9], report.BattleReportContents.Select(battle => battle.StartTime));
        // Groups keep the order in which their times first appear, so 8 stays before 2, unlike the
        // battles, which are sorted by start time.
        Assert.Equal([8L, 2], report.TroopDeltasDictionary.Keys);
        Assert.Equal([1, 3], report.TroopDeltasDictionary[8].Select(delta => delta.TroopNumDelta));
    }

    private static void AssertFilled(int key, int textId, List<string> arguments, EntityType target = default)
    {
        // Text id 0 means that the row has no such text, which passes. Otherwise an empty result
        // or a brace left over counts as a token that got no argument.
        var shown = textId == 0 ? "none" : EmailProxy.OnTextFormat(Text(textId), arguments, target);
        Assert.True(shown.Length > 0 && !shown.Contains('{'), $"Mail {key}: \"{Text(textId)}\" gives \"{shown}\".");
    }

    /// <summary>Gives every field a value that names a row where the field is an id.</summary>
    private static IMessage Filled(IMessage message, int depth = 0)
    {
        // Maps are left out, and the depth limit ends the descent where a message contains its own
        // kind.
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder().Where(field => !field.IsMap && depth < 4))
        {
            // These fields look into tables where 1001 would not do, so they get an id from the
            // table itself or a fixed one.
            var number = field.Name switch
            {
                "source_item_id" => Data.All<ItemDefine>()[0].item_id,
                "tech_id" => Data.All<AllianceStudyDefine>()[0].studyType,
                "collect_id" => 10001,
                "reason" => 101,
                _ => 1001,
            };
            // The first enum value is the default and would look like an unset field, so a later
            // one is taken. Types not listed give null and keep their default.
            object? value = field.FieldType switch
            {
                FieldType.Message => Filled(field.MessageType.Parser.ParseFrom(ByteString.Empty), depth + 1),
                FieldType.Enum =>
                    System.Enum.ToObject(field.EnumType.ClrType, field.EnumType.Values[field.EnumType.Name == "EntityType" ? 3 : 1].Number),
                FieldType.String => $"{number}",
                FieldType.UInt32 => (uint)number,
                FieldType.UInt64 => (ulong)number,
                _ => null,
            };
            // Three rounds give a repeated field three equal entries, enough for texts that use
            // several; a single field is just set to the same value again.
            for (var i = 0; value != null && i < 3; i++)
            {
                if (field.IsRepeated)
                    ((System.Collections.IList)field.Accessor.GetValue(message)).Add(value);
                else
                    field.Accessor.SetValue(message, value);
            }
        }

        return message;
    }
}
