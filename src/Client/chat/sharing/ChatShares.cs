/*
 * Builds a ChatShareData from a mail, a map object, a bare spot or a marker, and reacts when one
 * is tapped in a conversation. The public Offer overloads bring their argument to a share and pass
 * it to the private one, which opens the window for choosing a conversation. Follow goes the other
 * way: it takes the decoded share from a message, checks its age, and flies the camera to the
 * place or shows the report. No state is kept between calls.
 */
using Protomsg;
using static Client.EnumChatShareDetailType;

namespace Client;

/// <summary>Makes shares, for which a window asks where to send them, and follows a tap on one.</summary>
public static class ChatShares
{
    private const int OpenLandText = 101100;
    private const int TooOldText = 101504;
    private const int BattleReportGroup = 2;
    private const int ScoutReportGroup = 16;
    private const float ZoomMilliseconds = 300;
    private const float FlightMilliseconds = 1000;

    /// <summary>Null for a mail that is no report of a battle or a scout.</summary>
    public static ChatShareData? Of(EmailInfo mail)
    {
        var row = MailTexts.KindOf(mail);
        if (row == null)
            Log.Error("mailDefine为空！");
        // The order counts: the last BattleMail arm would swallow wins and losses if it stood
        // first. As it stands, it takes the battles with any other outcome. A missing row gives a
        // null group, which matches no report arm and so ends as null.
        EnumChatShareDetailType? subType = (row?.group, MailBody.Of(mail).content) switch
        {
            (ScoutReportGroup, ScoutMailContent) => ScoutReport,
            (BattleReportGroup, BattleMail { Victor: BattleVictoryType.KBvtWin }) => BattleSuccess,
            (BattleReportGroup, BattleMail { Victor: BattleVictoryType.KBvtLose }) => BattleFail,
            (BattleReportGroup, BattleMail) => EnumChatShareDetailType.BattleReport,
            _ => null,
        };
        // The row cannot be null here, since a sub type was found only through its group.
        return subType == null
            ? null
            : new ChatShareData { Type = EnumChatShareType.Mail, SubType = subType.Value, MailData = new(row!, mail) };
    }

    /// <summary>Null for an object that cannot be shared.</summary>
    public static ChatShareData? Of(LandObjDataBase land, bool isBookmark)
    {
        var (id, owner) = (land.configId, land as OwnedLandObjData);
        // Monsters are picked by object type before the families are tried, and alliance buildings
        // by a helper after them. A table without this id yields a null name id, which is shared
        // as 0, meaning no name.
        var (subType, nameId) = land switch
        {
            { objectType: RssType.Monster or RssType.BarbarianCitadel } =>
                (EnumChatShareDetailType.Monster, Data.Find<WorldBarbarianDefine>(id)?.l_nameId),
            { Family: MapFamily.City } => (City, null),
            { Family: MapFamily.Mine or MapFamily.Sight } => (ResPoint, Data.Find<ResourceGatherTypeDefine>(id)?.l_nameId),
            { Family: MapFamily.Rune } => (ResPoint, null),
            { Family: MapFamily.Pass } => (WorldBuilding, Data.Find<PassDefine>(id)?.name),
            { Family: MapFamily.HolySite } => (WorldBuilding, Data.Find<TempleDefine>(id)?.name),
            _ when TroopHelp.GetIsGuildType(land.objectType) => (AllianceBuilding, Data.Find<AllianceBuildingTypeDefine>(id)?.l_nameId),
            _ => (None, (int?)null),
        };
        if (subType == None)
            return null;

        // A bookmark changes the share's sub type alone; the name and the guild still follow from
        // what stands there. A bookmarked city thus goes out as LabShare with its player's name.
        var share = PlaceShare(isBookmark ? LabShare : subType, PosHelper.ClientUnitToClientPos(land.objectPos), nameId ?? 0);
        share.PosData!.Name = subType == City ? owner?.playerName : null;
        share.PosData.GuildName = subType is City or AllianceBuilding or WorldBuilding ? owner?.guildAbbName : null;
        return share;
    }

    /// <summary>
    /// No window opens for a null object or for one that Of turns down.
    /// </summary>
    public static void Offer(LandObjDataBase? land, bool isBookmark = false) =>
        Offer(land == null ? null : Of(land, isBookmark));

    public static void Offer(Vector3 terrainPos) =>
        Offer(PlaceShare(EmptyPos, PosHelper.ClientUnitToClientPos(terrainPos), OpenLandText));

    public static void Offer(MapMarkerCoord marker) =>
        Offer(PlaceShare(LabShare, PosHelper.ClientUnitToClientPos(marker.pos), name: marker.description));

    public static void Offer(EmailInfo mail) => Offer(Of(mail));

    /// <returns>Whether the tap has been taken.</returns>
    public static bool Follow(ChatMsg message)
    {
        if (message.GetData() is not ChatShareData share)
        {
            Log.Error("ChatMsg ShareData null");
            return false;
        }

        // The last second still counts: with a shareTime of 3600, a message from 1000 can be
        // followed at 4600 and is too old at 4601.
        if (message.timeStamp + Data.Config.shareTime < ServerNow)
        {
            Tip.CreateTip(TooOldText).Show();
            return false;
        }

        // The grid position is multiplied by the same distance that IsOnMap in ChatMsg divides the
        // map by, which gives terrain units for the camera.
        if (share.PosData is { } place)
            return FlyTo(new Vector2(place.GridX, place.GridY) * Data.Config.kingdomClientDistance);

        UI.s_chatMailFightReport.Show(share);
        return true;
    }

    /// <summary>
    /// Type is not set, so it keeps the enum's first value, Position.
    /// </summary>
    private static ChatShareData PlaceShare(EnumChatShareDetailType subType, (int x, int y) at, int nameId = 0, string? name = null) =>
        new() { SubType = subType, PosData = new() { GridX = at.x, GridY = at.y, NameLanguageKey = nameId, Name = name } };

    private static void Offer(ChatShareData? share)
    {
        if (share != null)
            UI.s_choseChat.Show(share);
    }

    /// <summary>
    /// Fog brings up a tip but does not stop the flight. Without a camera, or while it is moving by
    /// itself, the result is false, and the chat window stays open.
    /// </summary>
    private static bool FlyTo(Vector2 place)
    {
        const int InFogText = 101523;
        var (x, y) = PosHelper.WorldPosToTile(place.X, place.Y);
        if (FogOfWar.HasFogAt(x, y))
            Tip.CreateTip(InFogText, Tip.TipStyle.Middle).Show();
        if (WorldMainCamera.Instance is not { } camera || camera.IsAutoMoving())
            return false;

        // The flight is started from the zoom's callback, and following is cancelled just before
        // it, so that the camera is free to go to the place. True means that the zoom was ordered,
        // not that the camera has arrived.
        camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), ZoomMilliseconds, () =>
        {
            Notify(CmdConstant.CancelCameraFollow);
            camera.ViewTerrainPos(place.X, place.Y, FlightMilliseconds);
        });
        return true;
    }
}
