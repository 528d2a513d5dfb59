/*
 * Turns the server's bookmark messages and a few client commands into calls on MapMarkerProxy, and
 * keeps m_shown, the alliance's bookmarks on the map, in step with it. Replies to adding or
 * changing a personal bookmark go through OnStored, which pairs them with the proxy's queue of
 * requests. Alliance changes are stored first; the proxy then announces the changed types, and
 * OnGuildMarkersChanged refreshes the map and the red point from that. Moving the camera runs the
 * same map check.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's bookmarks to the model, and shows those of the alliance on the map.</summary>
public sealed class MapMarkerMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(MapMarkerMsgGlobalMediator);

    private const int AddedText = 910002, ChangedText = 910003, DeletedText = 910004;

    private readonly AllianceMarkers m_shown = new();

    private static MapMarkerProxy Markers => Proxy<MapMarkerProxy>();

    public override void OnRemove()
    {
        base.OnRemove();
        WorldMainCamera.Instance?.RemoveViewChange(OnViewChange);
        m_shown.Clear();
    }

    protected override void BindUIEvent() => WorldMainCamera.Instance?.AddViewChange(OnViewChange);

    protected override void Listen()
    {
        On<MsgGS2CLLabelListNotice>(notice => Markers.UpdateMapMarkerByOwner((notice.Data?.Datas ?? []).Select(Own)));
        On<MsgGS2CLAddLabelReply>(reply => OnStored(reply.ErrorCode, reply.Id, reply.UpdateTime, AddedText));
        On<MsgGS2CLModifyLabelReply>(reply => OnStored(reply.ErrorCode, reply.Id, reply.UpdateTime, ChangedText));
        On<MsgGS2CLDeleteLabelReply>(OnDeleted);
        On<MsgGS2CLGuildLabelListNotice>(notice => Markers.UpdateMapMarkerByGuild(
            (notice.Data?.Datas ?? [])
                .Select(data => Shared(data, isRead: Preferences.GetInt(MapMarkerProxy.ReadKey(data.LabelId)) != 0))));
        On<MsgGS2CLGuildLabelChangeNotice>(OnGuildMarkerSet);
        On<MsgGS2CLCancelGuildLabelNotice>(notice => Markers.DeleteMapMarkerByGuildLabelId(notice.LabelId));
        On<MsgGS2CLCancelGuildLabelReply>(OnGuildMarkerCancelled);
        On(CmdConstant.AllianceEixtEx, OnAllianceLeft);
        On(CmdConstant.NetWorkReconnecting, OnLinkLost);
        On(CmdConstant.MapMarkerInfoChangedFromGuild, OnGuildMarkersChanged);
    }

    private static MapMarkerCoord Own(LabelBaseData data) => new()
    {
        markerIndex = (long)data.Id,
        markerId = (int)data.LabelId,
        kingdomId = (int)data.KingdomId,
        createName = Proxy<PlayerProxy>().PlayerName,
        description = data.Content,
        pos = PosHelper.ServerPosToClientV2(data.Pos ?? new()),
        markerTime = (long)data.UpdateTime,
    };

    /// <summary>
    /// The kingdom stays 0, as it is not taken from the message. The caller decides on isRead: from
    /// the preferences for a whole list, from who set it for a single change.
    /// </summary>
    private static MapMarkerCoord Shared(GuildLabelBaseData data, bool isRead) => new()
    {
        markerIndex = (long)data.Id,
        markerId = (int)data.LabelId,
        createName = data.Name,
        description = data.Content,
        pos = PosHelper.ServerPosToClientV2(data.Pos ?? new()),
        isRead = isRead,
        markerTime = (long)data.UpdateTime,
    };

    /// <summary>
    /// Takes one request off the proxy's queue for each reply, refused or not; leaving one in would
    /// pair later replies with the wrong bookmark. If the queue is empty, nothing is stored and no
    /// tip appears.
    /// </summary>
    private static void OnStored(int errorCode, ulong id, ulong time, int tip)
    {
        if (errorCode != 0)
        {
            Markers.DropUnanswered();
        }
        else if (Markers.GetOwnerByWillRequestQueue((long)id, (long)time) is { } marker)
        {
            Markers.UpdateMapMarkerByOwner([marker]);
            Tip.CreateTip(tip).Show();
        }
    }

    private static void OnDeleted(MsgGS2CLDeleteLabelReply reply)
    {
        if (reply.ErrorCode == 0)
            Markers.DeleteMapMarkerByPersonLabelId((long)reply.Id);
    }

    private static void OnGuildMarkerSet(MsgGS2CLGuildLabelChangeNotice notice)
    {
        if (notice.Data is not { } data)
            return;

        var isOwn = (long)data.PlayerId == Proxy<PlayerProxy>().Rid;
        // Kept in the preferences so that the next full list finds the same state. A bookmark set
        // by another member becomes unread again, even if the player had seen an earlier one of
        // its type.
        Preferences.SetInt(MapMarkerProxy.ReadKey(data.LabelId), isOwn ? 1 : 0);
        Markers.UpdateMapMarkerByGuild([Shared(data, isOwn)]);
        // Only the client of the member who set it posts to the chat, so the alliance does not get
        // a message from each member that receives the notice.
        if (isOwn)
            Proxy<ChatProxy>().SendMsg(0, $"#markerId={data.LabelId}#", ChatContentType.KChatSpecialText, ChatType.KChatGuild);
    }

    private static void OnGuildMarkerCancelled(MsgGS2CLCancelGuildLabelReply reply)
    {
        if (reply.ErrorCode == 0)
            Tip.CreateTip(DeletedText, Tip.TipStyle.Middle).Show();
    }

    private static void OnAllianceLeft()
    {
        Markers.DeleteAllMapMarkerByGuild();
        // The window that edits bookmarks listens for this and closes if it is on its alliance
        // page.
        Notify(CmdConstant.MapMarkerInfoClearedFromGuild);
    }

    private void OnLinkLost()
    {
        // The proxy's Clear sends no command, so the map has to be emptied here as well.
        Markers.Clear();
        m_shown.Clear();
    }

    private void OnGuildMarkersChanged(List<long> types)
    {
        // The list is empty after a deletion; then nothing is taken off here, and only the check
        // and the red point follow.
        types.ForEach(m_shown.Remove);
        m_shown.CheckUpdateLodDistance();
        Notify(CmdConstant.MapMarkerInfoRefreshRedPoint);
    }

    private void OnViewChange(float x, float y, float dxf) => m_shown.CheckUpdateLodDistance();
}
