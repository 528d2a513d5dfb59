namespace Client;

/// <summary>The two chests of the tavern, numbered as their rows of <see cref="RecruitDefine"/>.</summary>
public enum EnumBoxRewardType
{
    Silver = 1,
    Gold = 2,
}

/// <summary>A row in the preview of a tavern chest.</summary>
public sealed class BoxPreviewRewardData
{
    /// <summary>2 for the silver chest, 4 for the gold one.</summary>
    public int ShowType;

    public List<RewardData> DataList = [];
}

/// <summary>Shows all that a chest of the tavern can give.</summary>
public sealed class UI_Win_RewardMediator(SceneObject go) : WindowMediator<UI_Win_RewardView>(go)
{
    private const int Columns = 5;

    private int Box => (int)OpenData<EnumBoxRewardType>();

    protected override void BindUIData()
    {
        var rewards = Data.Find<RecruitDefine>(Box) is { } recruit ? Proxy<RewardGroupProxy>().GetRewardByGroupId(recruit.reward) : null;
        var rows =
            (rewards ?? []).Chunk(Columns).Select(row => new BoxPreviewRewardData { ShowType = Box * 2, DataList = [.. row] }).ToList();
        view.m_sv_list_ListView.Fill<UI_LC_TavernReward_SubView>(rows.Count, (row, i) => row.RefreshItem(rows[i]));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_StandardButton_MiniBlue.OnClick(() => UI.s_tavernBoxDesc.Show(Box));
    }
}
