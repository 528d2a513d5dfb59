/*
 * Appends the later buttons of the main menu, in the order of the calls: first the platform's
 * services, then dumps of client state to the log, with a few switches and tests between them. The
 * work itself lies mostly in SdkTests and StateDumps.
 */
namespace Client;

// The end of the main menu: the platform's services, and what the log can show of the client's state.
public sealed partial class GameToolMediator
{
    /// <summary>
    /// Fetched again at each use, so a page button opens the address that holds at the press.
    /// </summary>
    private static TessivURLBundle Urls => TessivURLBundle.shareInstance();

    public void AddSDKMenu()
    {
        Add("崩溃测试", SdkTests.ReportCrash);
        Add("账户中心", () => TessivAccountManagementGuideline.shareInstance().loadUserFromServerOrCache((_, _) => { }));
        Add("游戏商店", () => { });
        Add("账号失效", TessivSession.invalidateCurrentSession);
        Add("协议列表", SdkTests.ListAgreements);
        Add("终止协议(CN)", SdkTests.TerminateAgreements);
        // The button is kept because the check for the red dot further down has to be given it.
        var community = Add("Palvo", () => PalvoSDK.shareInstance().startBrowser());
        Add("游戏论坛", () => SdkTests.OpenPage(Urls.forumURL));
        Add("普通客服", () => SdkTests.OpenPage(Urls.livechatURL));
        Add("支付客服", () => SdkTests.OpenPage(Urls.paymentLivechatURL));
        Add("提交问题", () => SdkTests.OpenPage(Urls.serviceURL));
        Add("测试推送", SdkTests.TestPush);
        Add("语言翻译", SdkTests.Translate);
        Add("举报玩家", SdkTests.Complain);
        Add("评分(运营设置)", SdkTests.RequestRating);
        AddClosing("打开评星界面", () => Notify(CmdConstant.OpenAppRating));
        Add("检测Palvo红点", () => SdkTests.CheckCommunity(community));
        Add("打印建筑状态", StateDumps.Colliders);
        Add("临时道路", m_roads.CreateRoad);
        // Captured at the build, so repeated presses in one window set the same value.
        var hidesRecharge = RechargeProxy.HideRecharge;
        Add(hidesRecharge ? "开放充值" : "关闭充值", () => RechargeProxy.HideRecharge = !hidesRecharge);
        Add("打印NPC状态", StateDumps.Citizens);
        Add("检查天赋表配置", StateDumps.CheckTalentConfig);
        Add("战报数据", StateDumps.LastBattle);
        Add("打印活动时间", StateDumps.ActivityTimes);
        Add("任务跳转测试", JumpToTask);
    }

    private static void JumpToTask()
    {
        // Any row will do for the test, but the table must have at least one.
        var row = Data.All<TaskDailyDefine>()[0];
        Notify(CmdConstant.GoScript, new TaskInfo(row.id, row));
    }
}
