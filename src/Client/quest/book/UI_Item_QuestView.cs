using Engine.UI;

namespace Client;

/// <summary>A task in the book: what is asked for, how far it is, its rewards, and the way there or the claim.</summary>
public partial class UI_Item_QuestView
{
    private const string LeavingClip = "MissionItemRemove", MainLeavingClip = "MissionMainRemove";
    private const int ClaimText = 700005, GoText = 124006;

    private static CurrencyDefine? ActivityPoints => Data.Find<CurrencyDefine>((int)EnumCurrencyType.activePoint);

    public void Show(TaskInfo task)
    {
        gameObject.LocalScale = Vector3.One;
        gameObject.Get<CanvasGroup>()?.Alpha = 1;
        gameObject.Name = $"{task.taskID}";
        var icon = task.taskMainDefine?.iconImg ?? task.taskSideDefine?.iconImg ?? task.taskDailyDefine?.iconImg;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);
        m_lbl_itemName_LanguageText.Set(task.l_nameId);
        m_lbl_itemDesc_LanguageText.text = task.DescWithProgress;
        ShowRewards(task);

        // What has been claimed may stay for a while, with its button disabled.
        var isOpen = task.taskState <= TaskState.unfinished;
        m_UI_Model_green.SetVisible(!isOpen);
        m_UI_Model_blue.SetVisible(isOpen);
        m_UI_Model_green.SetText(Text(ClaimText));
        m_UI_Model_blue.SetText(Text(GoText));
        m_UI_Model_blue.m_btn_languageButton_GameButton.OnClick(() => Notify(CmdConstant.GoScript, task));
    }

    /// <summary>The day's points fly to their place in the window, everything else to the main screen.</summary>
    public void FlyRewards(TaskInfo task, PolygonImage pointsTarget)
    {
        var cells = RewardCells();
        Notify(CmdConstant.TipRewardGroup, task.rewardGroupDataList);
        foreach (var (cell, reward) in cells.Zip(task.rewardGroupDataList))
        {
            if (reward.SoldierData is { } soldiers)
                Global<GlobalEffectMediator>().FlyPowerUpEffect(cell.gameObject, cell.m_root_RectTransform, Vector3.One);
            else
                UIHelper.FlyRewardEffect(cell.m_root_RectTransform, reward);
        }

        if (task.taskDailyDefine is { } daily && ActivityPoints is { } points)
        {
            Global<GlobalEffectMediator>().FlyUICurrency(
                points.ID, daily.score, cells[task.rewardGroupDataList.Count].gameObject.Position, pointsTarget.Object.Position);
        }
    }

    /// <summary>Folds the row away, and the list closes the gap. A main task fades in its place, which the next one takes.</summary>
    public void Leave(ListView.ListItem item, ListView list, Action gone, bool isMain)
    {
        var (animation, name) = (gameObject.Get<Animation>(), isMain ? MainLeavingClip : LeavingClip);
        if (animation?.GetClip(name) is not { } clip || list.GetItemByIndex(item.index) != item)
        {
            gone();
            return;
        }

        if (isMain)
            ShrinkAboutMiddle();
        animation.Play(name);
        if (isMain)
            Timer.Start(clip.Length, gone, realTime: true, owner: list);
        else
            list.UpdateItemSizeByScale(item.index, clip.Length, gone);
    }

    /// <summary>The list pins the row by its upper edge again when it fills it.</summary>
    private void ShrinkAboutMiddle()
    {
        var rect = gameObject.Rect()!;
        var middle = new Vector2(0.5f);
        rect.AnchoredPosition += (middle - rect.Pivot) * rect.Size;
        rect.Pivot = middle;
    }

    private UI_Item_QuestReward_SubView[] RewardCells() =>
        [.. m_pl_rewards_GridLayoutGroup.Object.ChildSpan.ToArray().Select(cell => cell.ViewAs<UI_Item_QuestReward_SubView>())];

    private void ShowRewards(TaskInfo task)
    {
        var rewards = task.rewardGroupDataList;
        var first = m_pl_rewards_GridLayoutGroup.Object.GetChild(0).ViewAs<UI_Item_QuestReward_SubView>();
        first.Repeat(rewards.Count + (task.taskDailyDefine == null ? 0 : 1), (cell, index) =>
        {
            if (index < rewards.Count)
                cell.Show(rewards[index]);
            else if (ActivityPoints is { } points)
                cell.ShowPoints(points, task.taskDailyDefine!.score);
        });
    }
}
