using Engine.UI;

namespace Client;

/// <summary>
/// The tower defence: it puts the world map away while it is open, offers the armies to deploy, and shows how both castles fare.
/// </summary>
public sealed class UI_Win_TDBattleMediator : WindowMediator<UI_Win_TDBattleView>
{
    private const int Castle = 3;

    /// <summary>Whoever has sent so many squads knows that more must follow.</summary>
    private const int SquadsToLearn = 4;

    private static readonly int[] s_lstConfigIds = [1, 2];
    private static readonly Vector2 s_smallBar = new(372, 166);

    private float m_befDXF;
    private bool m_isBattle, m_isClosed, m_isInitedSlider, m_isSentAway;
    private int m_baseHp, m_baseHpEnemy, m_squads;

    public UI_Win_TDBattleMediator(SceneObject viewComponent) : base(viewComponent) => IsOpenUpdate = true;

    private static WorldMainCamera WorldCamera => WorldMainCamera.Instance!;

    public override void Update()
    {
        var battle = Proxy<TDBattleProxy>();
        if (battle.AllyCastleID == TDBattleProxy.NoCastle || battle.EnemyCastleID == TDBattleProxy.NoCastle)
            return;

        if (!m_isInitedSlider)
        {
            m_isInitedSlider = true;
            m_baseHp = InitSlider(battle.AllyCastleID, view.m_pb_rogressBar_GameSlider);
            m_baseHpEnemy = InitSlider(battle.EnemyCastleID, view.m_pb_rogressBarEnemy_GameSlider);
        }

        ShowHealth(battle.AllyCastleID, m_baseHp, view.m_pb_rogressBar_GameSlider, view.m_lbl_numAlly_LanguageText);
        ShowHealth(battle.EnemyCastleID, m_baseHpEnemy, view.m_pb_rogressBarEnemy_GameSlider, view.m_lbl_numEnemy_LanguageText);
    }

    public override void WinClose()
    {
        m_isClosed = true;
        Afterglow.Leave();
        Notify(CmdConstant.DestroyTDWorld);
        if (m_isBattle)
            ShowMap(true);
        WorldCamera.RemoveViewChange(OnSentAway);
        if (!m_isSentAway)
            WorldCamera.SetCameraDxf(m_befDXF, 0);
    }

    protected override void Listen()
    {
        On(CmdConstant.ShowTDStageResult, hasWon =>
        {
            view.m_pl_win_Empty4Raycast.SetVisible(hasWon);
            view.m_pl_lost_Empty4Raycast.SetVisible(!hasWon);
        });
        On(CmdConstant.CreateTDObject, _ =>
        {
            if (++m_squads == SquadsToLearn)
                ShrinkBar();
        });
    }

    protected override void BindUIData()
    {
        foreach (var configId in s_lstConfigIds)
            AddCard(configId);

        // The map goes before the field is there. This window comes with that.
        view.gameObject.Get<CanvasGroup>()!.Alpha = 0;
        Afterglow.Leave(() => !m_isClosed && !Proxy<TDBattleProxy>().TdWorld.Exists());
        m_befDXF = WorldCamera.getCurrentCameraDxf();
        WorldCamera.SetCameraDxf(WorldCamera.getCameraDxf("map_tactical"), 0, LoadFigures);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_win_close_GameButton.OnClick(Close);
        view.m_btn_lost_close_GameButton.OnClick(Close);
    }

    private static int InitSlider(int castle, GameSlider slider)
    {
        if (!EcsWorldManager.Instance!.TryGetEntityComponent(castle, out ObjectInfoComponent? info))
            return 0;

        slider.MaxValue = info!.Value.BaseHP;
        return (int)info.Value.BaseHP;
    }

    private static void ShowHealth(int castle, int full, GameSlider slider, LanguageText label)
    {
        if (!EcsWorldManager.Instance!.TryGetEntityComponent(castle, out HealthValueComponent? health))
            return;

        var left = Math.Max(0, health!.Value.HP);
        if (slider.Value == left && label.text.Length > 0)
            return;

        slider.Value = left;
        label.text = FormattableString.Invariant($"{left}/{full}");
    }

    private static void ShowMap(bool isShown)
    {
        CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object.SetActive(isShown);
        CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer).Object.SetActive(isShown);
        WorldCamera.Object.SetActive(isShown);
        if (isShown)
            WorldCamera.AddTouchEvent();
        else
            WorldCamera.RemoveTouchEvent();
    }

    /// <summary>The hint has done its work, and the player wants to see the field.</summary>
    private void ShrinkBar()
    {
        view.m_lbl_hint.Object.SetActive(false);
        var (bar, full) = (view.m_img_bar, view.m_img_bar.SizeDelta);
        Tween.Number(0, 1, 0.3f, share => bar.SizeDelta = Vector2.Lerp(full, s_smallBar, share), bar.Object).SetEase(Ease.OutCubic);
    }

    private void AddCard(int configId) => CoreUtils.assetService.InstantiateSlowly(UI_Model_TDArmy_SubView.VIEW_NAME, card =>
    {
        if (m_isClosed)
        {
            CoreUtils.assetService.Destroy(card);
            return;
        }

        card.SetParent(view.m_pl_buttom_UIPanelComponent.Object);
        (card.LocalPosition, card.LocalScale) = (Vector3.Zero, Vector3.One);
        new UI_Model_TDArmy_SubView(card.Rect()!).Init(configId);
    });

    /// <summary>The battle begins when the frames of all that fight in it are there. By then the window may have been closed again.</summary>
    private void LoadFigures()
    {
        string[] models =
        [
            .. s_lstConfigIds.Append(Castle).Select(id => Data.Find<TdArmyInfoDefine>(id)?.armsModel).OfType<string>().Distinct(),
        ];
        var missing = models.Length;
        foreach (var model in models)
        {
            TroopLodMgr.Instance!.LoadSpriteAniConfig(model, () =>
            {
                if (--missing == 0 && !m_isClosed)
                    Begin();
            });
        }
    }

    private void Begin()
    {
        m_isBattle = true;
        Notify(CmdConstant.CreateTDWorld);
        ShowMap(false);

        // With all figures at hand the battle begins in the camera's own frame, which still reports the way here.
        Timer.Start(0, () =>
        {
            if (!m_isClosed)
                WorldCamera.AddViewChange(OnSentAway);
        });
    }

    /// <summary>Only an order moves the map's camera now: the player has been sent to a place, and is to see it.</summary>
    private void OnSentAway(float x, float z, float dxf)
    {
        m_isSentAway = true;
        WorldCamera.RemoveViewChange(OnSentAway);
        Close();
    }
}
