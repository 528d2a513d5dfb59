/*
 * Handles the requests by which players change their name, portrait, civilisation and push
 * switches, claim the reward for a rating, and look each other up. The handlers that change
 * something set fields on turn.Player and do not save it themselves. Where something is to be
 * paid, the conditions are checked first, then Bag.UseOrBuy takes the price, and the change comes
 * last. ChangeCamp and the GM command meet in Convert, while the queries get their descriptions
 * from PlayerNotices.Lord.
 */
namespace Server;

/// <summary>What players change about themselves, and ask about each other.</summary>
internal static class ProfileHandlers
{
    /// <summary>
    /// An id without a row finds null, which does not match the pattern, so it counts as locked.
    /// </summary>
    public static bool CanChoose(TableSet tables, uint campId) => tables.Find<ChooseInfluenceDefine>((int)campId) is { ifLock: 0 };

    [Handler]
    public static void Rename(Turn turn, MsgCL2GSRenameRequest request, MsgGS2CLRenameReply reply)
    {
        reply.Name = request.Name;
        // Comes before the payment, so a refused name costs nothing. Going from "ali" to "Ali"
        // passes, as the key is the player's own, but "Ali" to "Ali" is refused.
        turn.World.Names.Check(turn, request.Name);
        Bag.UseOrBuy(turn, turn.Player, turn.Tables.Config.playerNameCostItem);
        turn.Player.Rename(request.Name);
        turn.Raise(turn.Player, new Deed(DeedKind.Renamed));
    }

    [Handler]
    public static void SetHead(Turn turn, MsgCL2GSSetDisplayPhotoRequest request, MsgGS2CLSetDisplayPhotoReply reply)
    {
        turn.Player.HeadId = Portraits.RequireOwned(turn, Portraits.Heads, request.Displayphoto, ErrorCode.KEcloadNotHasDisplayphoto);
        // Head is put together from both ids, such as "5|12", so it must be read after the new one
        // is set.
        reply.Head = turn.Player.Head;
        turn.Raise(turn.Player, new Deed(DeedKind.ChangedPortrait));
    }

    [Handler]
    public static void SetFrame(Turn turn, MsgCL2GSSetDisplayPhotoFrameRequest request, MsgGS2CLSetDisplayPhotoFrameReply reply)
    {
        // RequireOwned throws before the assignment if the frame is not owned, and the old one
        // stays.
        turn.Player.FrameId =
            Portraits.RequireOwned(turn, Portraits.Frames, request.DisplayPhotoFrame, ErrorCode.KEcloadNotHasDisplayphotoFrame);
        reply.Head = turn.Player.Head;
        turn.Raise(turn.Player, new Deed(DeedKind.ChangedPortrait));
    }

    [Handler]
    public static void ChangeCamp(Turn turn, MsgCL2GSChangeCampRequest request, MsgGS2CLChangeCampReply reply)
    {
        reply.CampId = request.CampId;
        Refusal.Unless(CanChoose(turn.Tables, request.CampId) && request.CampId != turn.Player.CampId, ErrorCode.KEcinvalidCampId);

        Refusal.Unless(Marches.Of(turn, turn.Player).Count == 0, ErrorCode.KEcchangeCampArmyOutside);
        // Like the marches above, this must be settled before the item is used, or a refusal would
        // come after the price.
        Refusal.Unless(!turn.RowsOf<Work>(turn.Player).Exists(IsTroopsWork), ErrorCode.KEcchangeCampArmyTraining);
        Bag.UseOrBuy(turn, turn.Player, turn.Tables.Config.civilizationAlterItem);
        Convert(turn, turn.Player, (int)request.CampId);
    }

    /// <summary>
    /// Goes straight to Convert, without the conditions and the price of ChangeCamp.
    /// </summary>
    [Gm("civilisation ID", "changes the player's civilisation; the client learns it at its next login")]
    public static void ConvertByCommand(Turn turn, Player player, GmWords words) =>
        Convert(turn, player, words.Row<ChooseInfluenceDefine>(turn, 0).id);

    [Handler]
    public static void SetPushSwitches(Turn turn, MsgCL2GSPushMessageNoticeSetRequest request, MsgGS2CLPushMessageNoticeSetReply reply)
    {
        // Replaces the whole mask: with 5 stored, a request of 1 leaves 1.
        turn.Player.PushSwitches = (long)request.SwitchGroup;
        reply.Switch = request.SwitchGroup;
    }

    [Handler]
    public static void RewardRating(Turn turn, MsgCL2GSPlayerStarRatingRequest request, MsgGS2CLPlayerStarRatingReply reply)
    {
        Refusal.Unless(!turn.Player.HasRatingReward, ErrorCode.KBaseAlreadyStarReward);
        var reward = turn.Tables.Config.appraisereward;
        turn.Grant(turn.Player, Goods.Item(reward[0], reward[1]));
        turn.Player.HasRatingReward = true;
    }

    [Handler]
    public static void QueryLord(Turn turn, MsgCL2GSQueryPlayerLordInfoRequest request, MsgGS2CLQueryPlayerLordInfoReply reply)
    {
        // If the lookup in the next line throws, the reply still names the player who was asked
        // for.
        reply.Info = new PlayerLordInfo { PlayerId = request.PlayerId };
        reply.Info = PlayerNotices.Lord(turn, turn.PlayerOf((long)request.PlayerId));
    }

    [Handler]
    public static void QueryByName(Turn turn, MsgCL2GSQueryPlayerByNameRequest request, MsgCL2GSQueryPlayerByNameReply reply)
    {
        // An empty text is found in every name, so the search would match all players.
        Refusal.Unless(request.Name.Length > 0, ErrorCode.KEcnameLengthError);
        var found = PlayerNames.Search(turn.Db, request.Name, turn.Tables.Config.searchPlayerLimit);
        reply.Info.AddRange(found.Select(player => PlayerNotices.Lord(turn, player)));
    }

    /// <summary>
    /// Training counts even when it is done, healing only until then.
    /// </summary>
    private static bool IsTroopsWork(Work work) => work is { Kind: WorkKind.Training } or { Kind: WorkKind.Healing, IsDone: false };

    private static void Convert(Turn turn, Player player, int campId)
    {
        (player.CampId, player.FormerCampId) = (campId, 0);
        // Both calls get the player but no civilisation, so CampId has to be set before them.
        Troops.Naturalise(turn, player);
        Hospital.Naturalise(turn, player);
        Attributes.Changed(turn, player);
    }
}
