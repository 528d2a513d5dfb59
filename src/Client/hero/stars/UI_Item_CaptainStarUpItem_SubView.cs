namespace Client;

/// <summary>An item in one of the six slots of the star window. A tap takes it back.</summary>
public partial class UI_Item_CaptainStarUpItem_SubView
{
    private const string PutEffect = RS.HeroPutItemEffectName, TakeEffect = "UI_10048_1", RiseEffect = RS.HeroStarLevelUpEffectName;

    private Timer? m_hiding;

    private Animator Clips => m_UI_Item_CaptainStarUpItem_Animator;

    public void Put(ItemDefine item, Action takeBack)
    {
        m_hiding?.Cancel();
        AudioManager.Instance.PlaySound(AudioEvent.UIWuJiangShengXingInsert);
        gameObject.Find(RiseEffect)?.SetActive(false);
        gameObject.SetActive(true);
        GrowthEffects.Play(PutEffect, gameObject);
        ClientUtils.LoadSprite(m_UI_Item_CaptainStarUpItem_PolygonImage, item.icon);
        m_btn_reduce_GameButton.OnClick(takeBack);
        Clips.Play("UE_Star_Down", normalizedTime: 0);
    }

    public void Take()
    {
        m_btn_reduce_GameButton.OnClick(null);
        ClientUtils.UIAddEffect(
            TakeEffect, gameObject.Parent!, dust => dust.LocalPosition = gameObject.LocalPosition, autoRemove: true, removeTime: 1);
        Clips.Play("UE_Star_Off");
        m_hiding = Timer.Start(Clips.GetClipLength("UE_Star_Off"), () => gameObject.SetActive(false), realTime: true, owner: gameObject);
    }

    /// <returns>How long that takes.</returns>
    public float Rise()
    {
        Clips.Play("UE_Star_Up");
        GrowthEffects.Play(RiseEffect, gameObject);
        return Clips.GetClipLength("UE_Star_Up");
    }
}
