/*
 * Opens mail windows on a made-up letter, battle report and battle log. InitData first has the
 * items sample register the player and bag, then adds the alliance and mailbox proxies once, with
 * four guild members and three recent contacts. Letter and Report are built at each read, so their
 * times stay close to now. Report packs Protobuf messages, whereas Battle builds the separate
 * BattleReportEx types that the battle log takes.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using SprotoType;

namespace Client;

/// <summary>Opens the mailbox's windows that nothing in the game opens, on a made-up letter. No server answers them.</summary>
public sealed class UI_Sample_MailMediator(SceneObject go) : WindowMediator<UI_Sample_MailView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_MailView.VIEW_NAME, typeof(UI_Sample_MailView), UI.s_popWin);

    private const int Food = 101030001, Speedup = 201010013;

    private static readonly UIInfo s_share = new(UI_Win_MailShareView.VIEW_NAME, typeof(UI_Win_MailShareView), UI.s_popWin);
    /// <summary>
    /// The order carries meaning: InitData derives the guild position from it and remembers the
    /// first three as recent contacts. Maud's id 2 is also the sender of Letter and the enemy in
    /// Report.
    /// </summary>
    private static readonly (ulong Id, string Name)[] s_members = [(2, "Maud"), (3, "Wulfric"), (4, "Ysolde"), (5, "Bertram")];

    /// <summary>
    /// Two reads give two separate objects with the same Id of 1. The body goes through Any.Pack,
    /// since Content is an Any that can hold different kinds of mail.
    /// </summary>
    private static EmailInfo Letter => new(new MailInfo
    {
        Id = 1, MailType = (uint)MailType.KMailPrivateNormal, CreateTime = ServerNow - 300, SendId = 2, SendName = "Maud", GuildShortName = "HRTH",
        Head = "1|101",
        Content = Any.Pack(new PrivateContent { SubTitile = "The ford", Content = "Meet me at the ford at dawn, and bring the wheat." }),
    });

    private static EmailInfo Report
    {
        get
        {
            // The times have to follow one another: the fight starts 300 before now, lasts 90 and
            // so ends 210 before now, and the mail is created at 200. The losses have to fit the
            // samples below: 3,000 less 1,200 leaves the 1,800 of the closing sample.
            var (start, own, enemy) = (ServerNow - 300, Side(0, "Aldric", 1200), Side(2, "Maud", 2900));
            return new(new MailInfo
            {
                Id = 2, MailType = (uint)MailType.KMailBattleReport, CreateTime = ServerNow - 200,
                Content = Any.Pack(new BattleMail
                {
                    Victor = BattleVictoryType.KBvtWin,
                    BattleReport =
                    {
                        new Protomsg.BattleReport
                        {
                            BattleType = BattleType.KBattleTypeWildPvp, Victor = BattleVictoryType.KBvtWin, StartTime = start, EndTime = start + 90,
                            Position = new() { X = 600_000, Y = 600_000 }, Entity1 = own, Entity2 = enemy,
                        },
                    },
                    TroopNumSample =
                    {
                        new BRTroopSample { Time = start, RemainTroopNum = 3000, Type = BRTroopSampleType.KTroopSampleTypeBegin },
                        new BRTroopSample { Time = start + 90, RemainTroopNum = 1800, Type = BRTroopSampleType.KTroopSampleTypeEnd },
                    },
                }),
            });
        }
    }

    protected override void InitData()
    {
        // Comes before the check on EmailProxy, so the player and bag exist even when the mailbox
        // is already there.
        UI_Sample_ItemsMediator.RegisterModels();
        // The mailbox stands for both proxies here: on a second opening the members and contacts
        // are left as they are.
        if (FindProxy<EmailProxy>() != null)
            return;

        GameProxy[] models = [new AllianceProxy(), new EmailProxy()];
        foreach (var model in models)
            AppFacade.GetInstance().RegisterProxy(model);
        var alliance = Proxy<AllianceProxy>();
        alliance.UpdateGuildBaseInfo(new PlayerGuildInfo { GuildId = 1, GuildShortName = "HRTH" });
        // Positions count down with the index, 4 - i, so Maud gets 4, Wulfric 3, Ysolde 2 and
        // Bertram 1. A fifth member would get 0.
        alliance.UpdateGuildMembers(new MsgGS2CLGuildQueryReply
        {
            Members =
            {
                s_members.Select((member, i) => new GuildMemberData
                {
                    PlayerId = member.Id, Name = member.Name, Head = "1|101", Position = (GuildPosition)(4 - i),
                }),
            },
        });
        // Bertram is left out, so the contacts differ from the list of members.
        RecentContacts.Remember(s_members[..3].Select(each => WriteMailReceiverInfo.Of(each.Id, each.Name, "HRTH", "1|101")));
    }

    protected override void BindUIData()
    {
        // The mail type's number serves as the key of the MailDefine row.
        var board = Data.Get<MailDefine>((int)MailType.KMailGuildWelcome);
        view.m_UI_Item_MailType12.Refresh(board, [Letter, Letter]);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        (string Caption, Action Open)[] windows =
        [
            ("Several receivers", () => UI.s_writeAMail.Show(new WriteMailParam { writeType = WriteMailType.Person })),
            ("Contacts", () => UI.s_mailContactList.Show(new List<WriteMailReceiverInfo>())),
            ("Reply", () => UI.s_replyEmail.Show(Letter)),
            ("Share a report", () => s_share.Show(Report)),
            ("Attachments", () => UI.s_EmailEnclosure.Show(new RewardInfo
            {
                food = 12_000, gold = 1_500, soldiers = [new() { id = Data.All<TroopDefine>()[0].id, num = 200 }],
                items = [new() { itemId = Food, itemNum = 3 }, new() { itemId = Speedup, itemNum = 5 }],
            })),
            ("Battle log", () => UI.s_emailBattleLog.Show(Battle())),
        ];
        // The table's length sets the number of buttons, and the actions wait for the click, so
        // Letter, Report and Battle are made afresh at each press.
        view.m_btn_window.Repeat(windows.Length, (button, i) =>
        {
            button.SetText(windows[i].Caption);
            button.OnClick(windows[i].Open);
        });
    }

    /// <summary>
    /// Makes one side of the report, a march of 3,000 troops that ends with 3,000 less the lost
    /// ones. The count is unsigned, so lost must not exceed 3,000, or the difference would wrap
    /// round to a huge number. LeaderEntityId has to match the EntityId of the single army, here 1.
    /// </summary>
    private static BREntity Side(ulong playerId, string name, uint lost)
    {
        var (soldiers, left) = (Troops(3000), Troops(3000 - lost));
        return new BREntity
        {
            ExtraType = BRExtraType.KBrextraTypeMarch, ExtraAny = Any.Pack(new BRExtraMarch { PlayerId = playerId, PlayerName = name, Head = "1|101" }),
            Position = new() { X = 600_000, Y = 600_000 }, Power = 12_000, LeaderEntityId = 1,
            Army = { new BRArmyData { PlayerName = name, EntityId = 1, InitTroops = { soldiers }, CurrentTroops = { left } } },
        };

        // Takes the first row of TroopDefine, so the sample needs no fixed troop id but does need
        // a table that isn't empty.
        static Protomsg.TroopData Troops(uint count) => new() { TroopId = (uint)Data.All<TroopDefine>()[0].id, TroopUints = count };
    }

    /// <summary>
    /// Builds the log's two sides under the keys 1 and 2. The same keys link objectInfos,
    /// soldierDetail, battleReport and the strings at the end, so change them together.
    /// </summary>
    private static EmailBattleLogParam Battle()
    {
        const int MetInTheField = 200000, Own = 1, Enemy = 2;
        var heroes = Data.All<HeroDefine>();
        // Side index leads with heroes[index] and takes heroes[index + 2] as deputy: 1 gives rows
        // 1 and 3, 2 gives rows 2 and 4. HeroDefine therefore needs at least five rows. Own +
        // Enemy - index yields the other side's key, 2 for 1 and 1 for 2, so each side's soldier
        // detail is filed under its opponent.
        BattleReportExDetail Side(int index, string name, int remaining) => new()
        {
            rid = index, name = name, objectIndex = index, beginArmyCount = 12_400, pos = new() { x = 720_000, y = 1_260_000 },
            mainHeroId = heroes[index].hero_id, mainHeroLevel = 21, deputyHeroId = heroes[index + 2].hero_id, deputyHeroLevel = 14,
            soldierDetail = new()
            {
                [Own + Enemy - index] = new() { battleSoldierHurt = new() { [1] = new() { soldierId = 10101, remain = remaining } } },
            },
        };

        var report = new BattleReportEx
        {
            objectInfos = new() { [Own] = Side(Own, "Maud", 5_830), [Enemy] = Side(Enemy, "Aldric", 0) },
            battleReport = new() { [Enemy] = new() { battleBeginTime = ServerNow - 900 } },
        };
        // The strings repeat the keys and names given in objectInfos, and the last argument is the
        // key under which battleReport holds its entry.
        return new(report, MetInTheField, [$"{Own}", "Maud", "HRTH", $"{Enemy}", "0", "Aldric", "OAK"], Enemy);
    }
}
