/*
 * Answers the "mails" command with a series of invented mails, sent to the player who is passed
 * in. SampleNews sends its share first, then the local Send passes each body here to Post, quietly
 * and with nothing left to claim. Places and some ids come from real entities and table rows, so
 * the world must hold a village, a temple and a cave.
 */
using Google.Protobuf;
using static Protomsg.EntityType;
using static Protomsg.MailType;

namespace Server;

/// <summary>Fills a mailbox, to look at its bodies.</summary>
internal static class SampleMails
{
    private const uint Wheat = 10003, Timber = 20002, FirstStudy = 101;

    [Gm("mails", "sends reports of gatherers, scouts and caravans, and news of an alliance")]
    public static void SendByCommand(Turn turn, Player player, GmWords words)
    {
        // Goods given here are marked as delivered, so the 12,000 of food below are shown in the
        // report but never added to the player's stock.
        void Send(MailType type, IMessage body, Goods? goods = null) =>
            Post.Send(turn, player, type, body, goods, isDelivered: goods != null, isQuiet: true);

        // Takes the lowest id, so repeated calls for a type name the same entity; the index throws
        // if there is none.
        Entity First(EntityType type) => turn.Query<Entity>("select * from entities where Type = ? order by Id limit 1", (int)type)[0];

        SampleNews.Send(turn, player);
        var (place, me) = (First(KEntityTypeVillage).Place.ToWire(), Alliances.Signature(player));
        var (food, wood) = (Currency(3, 12_000), Currency(4, 8_500));
        Send(KMailReportCollect, new ReportCollectContent { CollectId = Wheat, Pos = place, ExtraValue = 600 }, Goods.Of([food]));
        Send(KMailReportCollect, new ReportCollectContent { CollectId = Timber, Pos = place }, Goods.Of([wood]));
        // MailLimits keeps the temple mail until its done bit is set, so repeated commands pile
        // these up.
        foreach (var (type, kind) in new[] { (KScoutFindVillageEmail, KEntityTypeVillage), (KScoutFindTempleEmail, KEntityTypeTemple) })
            Send(type, new ScoutFindContent { EntityId = (ulong)First(kind).Id, EntityType = kind, Position = First(kind).Place.ToWire() });
        Send(KMailVisitCaveFail, new VisitCaveContent { Position = First(KEntityTypeCave).Place.ToWire() });

        var load = new GuildTransportPackage { FromPlayerName = player.Name, ToPlayerName = player.Name };
        // Transport bodies have their own resource class, so type and amount are copied over. One
        // load can serve both mails below, as Post.Send packs each body into bytes at once.
        load.ResourceSet.Add(new[] { food, wood }.Select(each => new TransportResource { SubType = each.SubType, Value = each.Value }));
        Send(KTransportFailEmail, new TransportMailContent { TransportPackage = new() { GuildPackage = load } });
        Send(KTransportSuccessEmail, new TransportMailContent { TransportPackage = new() { GuildPackage = load } });

        // The last row of the table, which must not be empty.
        var marker = turn.Tables.All<MapMarkerTypeDefine>()[^1];
        Send(KMailGuildTransferMaster, new GuildTransferMasterContent { OldMaster = me, NewMaster = me });
        Send(KMailGuildTechnologyFinish, new GuildTechnologyFinishContent { TechId = FirstStudy, Level = 1 });
        Send(KMailGuildAddLabel, new AddGuildLabelContent
        {
            Name = player.Name, Data = new() { LabelId = (uint)marker.id, Pos = place, Content = "Meet here" },
        });
        Send(KMailGuildBuildingFinish, new GuildBuildingFinishContent
        {
            ConfigId = 1, Position = place, Player = new() { PlayerName = player.Name, Head = player.Head },
            Ress = new() { Res = { Currency(12, 50_000), Currency(13, 50_000) } },
        });
    }

    /// <summary>
    /// The kind is fixed at 1, so the id alone selects the resource: Currency(3, 12_000) is 12,000
    /// of subtype 3.
    /// </summary>
    private static Resource Currency(uint id, ulong amount) => new() { ResType = 1, SubType = id, Value = amount };
}
