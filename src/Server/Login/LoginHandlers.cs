namespace Server;

/// <summary>The three steps into the game, and what keeps a session alive.</summary>
internal static class LoginHandlers
{
    /// <summary>Each takes one of the plots on which newcomers settle.</summary>
    private const int MostNewcomersADay = 40;

    [Handler(Stage.Connected)]
    public static void LogInToAccount(Turn turn, MsgCL2LSLoginRequest request, MsgLS2CLLoginReply reply)
    {
        // Also in a refusal: the client looks for maintenance of this kingdom before it reads the code.
        reply.KingdomId = (uint)turn.Tables.Config.chooseLoginServerID;
        Refusal.Unless(request.Account != 0, ErrorCode.KEcloginInvalidAccount);

        var account = turn.Db.Find<Account>((long)request.Account);
        Refusal.Unless(account == null || account.HasKey(turn.Link.Key!), ErrorCode.KEcloginSessionError);
        account ??= Register(turn, request);

        reply.LoginSession = account.StartSession();
        turn.Save(account);
        reply.PlayerId = (ulong)account.PlayerId;
        reply.NetAddress = new NetAddress { Ip = turn.World.Address.Address.ToString(), Port = (uint)turn.World.Address.Port };
    }

    /// <summary>A reconnect starts here, with the session that it had.</summary>
    [Handler(Stage.Connected)]
    public static void LogInToGame(Turn turn, MsgCL2GSLoginRequest request, MsgGS2CLLoginReply reply)
    {
        Refusal.Unless(turn.Link.Stage == Stage.Connected, ErrorCode.KEcloginInvalidStatus);
        var playerId = (long)request.PlayerId;
        var account = turn.Db.Find<Account>(row => row.PlayerId == playerId);
        Refusal.Unless(account != null && account.HasSession(request.LoginSession), ErrorCode.KEcloginInvalidSessionKey);

        // The server lives in UTC.
        reply.TimeZone = 0;
        turn.OnCommitted(() => TakeOver(turn.World, turn.Link, account));
    }

    [Handler(Stage.LoggedIn)]
    public static void EnterGame(Turn turn, MsgCL2GSEnterGameRequest request, MsgGS2CLEnterGameReply reply)
    {
        reply.ServerTime = turn.NowMilliseconds;
        turn.Link.View = null;
        turn.Raise(turn.Player, new Deed(DeedKind.Entered));
        foreach (var notice in PlayerHooks.EntryNotices(turn, turn.Player))
            turn.Then(notice);
        turn.OnCommitted(() => turn.Link.Stage = Stage.InGame);
    }

    [Handler(Stage.Connected)]
    public static void KeepLive(Turn turn, MsgCL2GSKeepLiveRequest request, MsgGS2CLKeepLiveReply reply)
    {
        reply.ClientTime = turn.Link.ClientTime = request.ClientTime;
        reply.ServerTime = turn.NowMilliseconds;
    }

    /// <summary>The device report is acknowledged and not kept.</summary>
    [Handler]
    public static void ClientLogInfo(Turn turn, MsgCL2GSClientLogInfoRequest request, MsgGS2CLClientLogInfoReply reply)
    {
    }

    private static Account Register(Turn turn, MsgCL2LSLoginRequest request)
    {
        Refusal.Unless(turn.World.Options.MaySettle(request.Account, request.WebSession), ErrorCode.KEcnoFreeGs);
        var yesterday = turn.Now - TimeSpan.SecondsPerDay;
        Refusal.Unless(turn.Db.Table<Account>().Count(other => other.CreatedAt > yesterday) < MostNewcomersADay,
            ErrorCode.KEcloginCreatePlayerFailure);

        var scenario = turn.Db.Table<Account>().Count() == 0 ? turn.World.Options.Scenario : null;
        var campId = request.CampId == 0 && scenario != null ? (uint)turn.Tables.All<ChooseInfluenceDefine>()[0].id : request.CampId;
        Refusal.Unless(campId != 0, ErrorCode.KEcneedCampIdForNewPlayer);
        Refusal.Unless(ProfileHandlers.CanChoose(turn.Tables, campId), ErrorCode.KEcloginInvalidCampId);

        var player = NewPlayer.Create(turn, (int)campId);
        ComputerPlayers.Settle(turn, player);

        // A prepared player is past the guide.
        if (scenario != null)
            Guide.End(turn, player);
        foreach (var line in scenario ?? [])
            GmCommands.Run(turn, player, line);

        var account = new Account
        {
            Id = (long)request.Account, PlayerId = player.Id, Salt = turn.Link.Key!.Salt, KeyHash = turn.Link.Key.Hash, CreatedAt = turn.Now,
        };
        turn.Save(account);
        return account;
    }

    private static void TakeOver(World world, Link link, Account account)
    {
        foreach (var older in world.LinksOf(account.PlayerId))
        {
            // With the same session it is this client's own lost link, and a kick-out would end the client.
            if (older.Session.SequenceEqual(account.SessionHash))
                older.Abort();
            else
                older.Kick(KickoutReason.KKickoutReasonDuplicateLogin);
        }

        link.PlayerId = account.PlayerId;
        link.Session = account.SessionHash;
        link.Stage = Stage.LoggedIn;
    }
}
