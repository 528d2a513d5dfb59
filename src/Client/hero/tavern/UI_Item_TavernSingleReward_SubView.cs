/*
 * Reveals one reward in steps: RefreshItem flashes, waits, lights the slot and then shows an item
 * at once or a hero when the figure has loaded. The callback tells the caller that the next step
 * may follow. A hero can afterwards turn into fragments: SetHeroToFragMat must come before
 * HeroToFrag, which swaps the material, shows the fragments and puts the first material back when
 * the clip ends.
 */
namespace Client;

/// <summary>One of the four slots of an opening: a flash in the colour of its quality, and then a hero or an item.</summary>
public partial class UI_Item_TavernSingleReward_SubView
{
    private const int CollectedText = 760023, OwnedText = 760024;
    private const string ConversionClip = "UI_Item_TavernSingleReward";

    /// <summary>
    /// Both are set once and kept, so a later call cannot take the conversion material for the
    /// figure's own.
    /// </summary>
    private Material? m_oldMat, m_newMat;

    /// <summary>Calls back once the reward is seen.</summary>
    public void RefreshItem(RewardData reward, Action? callback)
    {
        var grade = TavernRewards.GradeOf(TavernRewards.QualityOf(reward));
        this.SetVisible(true);
        m_pl_CaptainName.SetVisible(false);
        m_pl_ItemName.SetVisible(false);
        m_pl_new.SetVisible(reward.isNew);
        ClientUtils.UIAddEffect(RS.TavernBoxShowEffect[grade], m_pl_effect.Object);
        // The wait is given in thousandths of a second, so 400 would be 0.4 seconds between flash
        // and reward.
        Timer.Start(Data.Config.TavernLightSpace / 1000f, owner: gameObject, onComplete: () =>
        {
            ClientUtils.UIAddEffect(RS.TavernBoxBottomEffect[grade], m_pl_light.Object);
            AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_Single_1 + grade);
            if (reward.RewardType == EnumRewardType.Hero)
            {
                RefreshHero(reward, callback);
                return;
            }

            ShowItem(reward);
            callback?.Invoke();
        });
    }

    public void ShowItem(RewardData reward)
    {
        m_pl_ItemName.SetVisible(true);
        if (Data.Find<ItemDefine>(reward.Id) is not { } item)
            return;

        m_UI_Item_Bag.m_UI_Model_Item.Refresh(item, reward.Number, isRegisterListener: true);
        m_lbl_ItemName_LanguageText.text = ItemTips.NameOf(item);
        var held = Proxy<BagProxy>().GetItemNum(item.item_id);
        // Only subtypes listed in boxRewardType belong to a hero, whose id is the first value of
        // data1; other items get no count line.
        var hero = Data.Config.boxRewardType.Contains(item.subType) ? Proxy<HeroProxy>().GetHeroByID(item.data1.FirstOrDefault()) : null;
        // With 12 held and 40 needed, a hero not yet owned shows both numbers; for an owned one
        // the 12 stands alone.
        m_lbl_item_count_LanguageText.text = hero == null ? ""
            : hero.data != null ? Text(OwnedText, ClientUtils.FormatComma(held))
            : Text(CollectedText, held, hero.config.hero_debris_num);
    }

    /// <summary>Calls back when the figure is there, or at once for a hero whom the table lacks.</summary>
    public void RefreshHero(RewardData reward, Action? callback)
    {
        if (Data.Find<HeroDefine>(reward.Id) is not { } hero)
        {
            callback?.Invoke();
            return;
        }

        var figure = m_pl_spine_SkeletonGraphic;
        m_pl_CaptainName.SetVisible(true);
        m_pl_names.SetVisible(true);
        m_lbl_capName_LanguageText.Set(hero.l_nameID);
        m_lbl_civi_LanguageText.Set(hero.l_appellationID);
        figure.SetVisible(false);
        ClientUtils.LoadSkeleton(figure, hero.heroModel, () =>
        {
            // The slot can be gone before the figure arrives; then the callback does not run
            // either.
            if (figure.IsMissing())
                return;

            figure.SetVisible(true);
            figure.Skeleton?.Play("idle", loop: true);
            callback?.Invoke();
        });
    }

    /// <summary>The figures that turn into crests share a material, so that the others keep their colours.</summary>
    public void SetHeroToFragMat(Material material)
    {
        m_newMat ??= material;
        m_oldMat ??= m_pl_spine_SkeletonGraphic.Material;
    }

    public void HeroToFrag(RewardData fragments)
    {
        m_pl_spine_SkeletonGraphic.Material = m_pl_spine_SkeMaterialModify.mat = m_newMat;
        m_pl_spine_SkeMaterialModify.Reset();
        m_UI_Item_TavernSingleReward_Animator.Play(ConversionClip);
        // The names go at once to make room for the fragments, but the hero's part stays until the
        // clip has ended.
        m_pl_names.SetVisible(false);
        ShowItem(fragments);
        Timer.Start(m_UI_Item_TavernSingleReward_Animator.GetClipLength(ConversionClip), owner: gameObject, onComplete: () =>
        {
            (m_pl_spine_SkeletonGraphic.Material, m_pl_spine_SkeMaterialModify.mat) = (m_oldMat, null);
            m_pl_CaptainName.SetVisible(false);
        });
    }

    /// <summary>
    /// Empties the two places that RefreshItem fills, the flash and the light beneath the reward.
    /// </summary>
    public void RemoveEffect()
    {
        ClientUtils.DestroyAllChild(m_pl_effect.Object);
        ClientUtils.DestroyAllChild(m_pl_light.Object);
    }
}
