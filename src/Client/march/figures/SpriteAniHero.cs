/*
 * Adds a skill sequence to the frame animation of a captain. StartSkillAni only resets the
 * counters; UpdateAnimation then lets PlanSkill start casts in a fight and, while IsCasting holds,
 * calls StepSkill in place of the base animation. StepSkill halts on a timer at the charge step,
 * then plays the charge effect where PlayAngerMaxEffect last noted position and facing. Effects
 * are kept by name until despawn, and the heavy ones share a static count that has to be given
 * back.
 */
namespace Client;

/// <summary>A captain. It casts its skill in a sequence of frames that halts while it gathers its strength.</summary>
public sealed class SpriteAniHero : SpriteAniBase
{
    private const int None = -1;

    public SkillAniParamItem[] m_skillAniParam = [];

    /// <summary>After so many steps of the sequence come the halt and then the effect.</summary>
    public int m_skillAniChargeFrame;
    public string m_skillAniChargeEffectName = "";

    /// <summary>The seconds between the skills that it casts by itself in a fight. A maximum of 0 is never.</summary>
    public float m_skillIntervalMin, m_skillIntervalMax;

    /// <summary>The halt: its seconds, its effect, and the milliseconds for which that waits.</summary>
    public float m_skillFocoTime = 0.5f;
    public string m_skillFocoEffectName = RS.HeroMaxSpEffectName;
    public float m_skillFocoDelayTime;

    /// <summary>The ring under its feet, in its owner's colour.</summary>
    public SpriteRenderer? m_halo;

    private readonly Dictionary<string, Handle> m_skillEffects = [];
    /// <summary>
    /// The range being played, the frame within it, and the steps of the whole cast, which alone
    /// decide when the halt comes.
    /// </summary>
    private int m_skillAniCurIdx = None, m_skillAniCurFrame = None, m_skillAniCurTotalFrame;
    private double m_nextSkill = None;
    private Vector3 m_skillPos;
    private float m_skillYaw;
    private Timer? m_skillFocoStartTimer, m_skillFocoDelayTimer;

    /// <summary>
    /// Without ranges a started skill changes nothing here, and the usual animation goes on.
    /// </summary>
    public bool IsCasting => m_skillAniCurIdx != None && m_skillAniParam.Length > 0;

    /// <param name="isChase">On the move there is no time for the sequence, only for the flare.</param>
    public void StartSkillAni(bool isChase = false)
    {
        if (isChase)
            PlayAngerMaxEffect();
        else
            (m_skillAniCurIdx, m_skillAniCurFrame, m_skillAniCurTotalFrame) = (0, None, 0);
    }

    public void PlayAngerMaxEffect()
    {
        (m_skillPos, m_skillYaw) = (Object.Position, Get<SpriteNode>()?.Dummy?.Object.Angles.Y ?? 0);
        CancelSkillFocoDelayTimer();
        m_skillFocoDelayTimer = Timer.Start(m_skillFocoDelayTime / 1000, Flare, owner: this);

        void Flare()
        {
            // The view is tested when the delay is over, but the place is the one noted at the
            // call.
            if (FigureEffects.IsInView(Object))
                FigureEffects.Play(m_skillFocoEffectName, m_skillPos, m_skillYaw, this);
        }
    }

    public void CancelSkillFocoDelayTimer() => m_skillFocoDelayTimer?.Cancel();

    public void CancelSkillFocoStartTimer()
    {
        m_skillFocoStartTimer?.Cancel();
        // Null tells StepSkill that no halt has begun; a timer that is merely done would keep the
        // next halt from starting.
        m_skillFocoStartTimer = null;
    }

    public void clearAllSkillEffect()
    {
        foreach (var effect in m_skillEffects.Values)
        {
            if (effect.As<SceneObject>() is not { } shown)
                continue;

            // Gives back the share of the common limit that PlayChargeEffect took for a heavy
            // effect.
            if (shown.Get<ObjctPoolAutoDespawn>() is { isSkinSkill: true })
                ObjctPoolAutoDespawn.CurSkinMeshSkillCount--;
            CoreUtils.assetService.Destroy(shown);
        }

        m_skillEffects.Clear();
    }

    public void removeSkillEffect(string name) => m_skillEffects.Remove(name);

    public override void UpdateUnitColor(Color color, int layerOrder)
    {
        base.UpdateUnitColor(color, layerOrder);
        m_halo?.Color = color.WithAlpha(m_halo.Color.A);
    }

    public override void UpdateAnimation()
    {
        // Comes before the test, so that a skill started here is stepped in the same tick.
        PlanSkill();
        if (IsCasting)
        {
            StepSkill();
            return;
        }

        var before = CurFrame;
        base.UpdateAnimation();
        if (HasStruck(before))
            PlayAttackParticle();
    }

    protected override void SetAlpha(float alpha)
    {
        base.SetAlpha(alpha);
        m_halo?.Color = m_halo.Color.WithAlpha(alpha);
    }

    protected override void OnDespawnAction()
    {
        base.OnDespawnAction();
        clearAllSkillEffect();
        CancelSkillFocoStartTimer();
        (m_skillAniCurIdx, m_nextSkill) = (None, None);
    }

    private void PlanSkill()
    {
        // Leaving the fight drops the plan, but a cast under way goes on.
        if (CurState != ENMU_SPRITE_STATE.FIGHT || m_skillIntervalMax == 0)
        {
            m_nextSkill = None;
            return;
        }

        if (Time.RealNow <= m_nextSkill)
            return;

        // In a fight that begins at second 10 with an interval of 3 to 5, the first tick only
        // plans a time from 13 to 15; the first tick after that time casts and plans anew.
        if (m_nextSkill >= 0)
            StartSkillAni();
        m_nextSkill = Time.RealNow + Dice.Range(m_skillIntervalMin, m_skillIntervalMax);
    }

    private void StepSkill()
    {
        var isAtCharge = m_skillAniCurTotalFrame == m_skillAniChargeFrame;
        if (isAtCharge && m_skillFocoStartTimer == null)
        {
            PlayAngerMaxEffect();
            m_skillFocoStartTimer = Timer.Start(m_skillFocoTime, null, owner: this);
        }

        if (isAtCharge && m_skillFocoStartTimer is { IsDone: false })
            return;

        var item = m_skillAniParam[m_skillAniCurIdx];
        m_skillAniCurFrame = m_skillAniCurFrame == None ? item.m_start_frame : m_skillAniCurFrame + 1;
        // A range from 2 to 4 takes four steps: three for its frames, and one that moves on with
        // the picture unchanged. That step counts too, so a charge frame of 4 halts just before
        // the next range.
        if (m_skillAniCurFrame > item.m_end_frame)
        {
            (m_skillAniCurIdx, m_skillAniCurFrame) = (m_skillAniCurIdx + 1 < m_skillAniParam.Length ? m_skillAniCurIdx + 1 : None, None);
            CancelSkillFocoStartTimer();
        }
        else if (Frames((ENMU_SPRITE_STATE)item.m_state).ElementAtOrDefault(m_skillAniCurFrame) is { } picture)
        {
            m_sprite_render.Sprite = picture;
        }

        // The count is held while the pictures go on, so the effect can still come at a later
        // step, once the hero is in view and out of the simple mode.
        if (isAtCharge && (m_isSampleMode || !FigureEffects.IsInView(Object)))
            return;

        if (isAtCharge)
            PlayChargeEffect(m_skillAniChargeEffectName);
        m_skillAniCurTotalFrame++;
    }

    /// <summary>Of the costly effects, only so many are alive at once among all heroes.</summary>
    private void PlayChargeEffect(string name)
    {
        var (isHeavy, limit) = (ObjctPoolAutoDespawn.SkinMeshSkillNames.Contains(name), ObjctPoolAutoDespawn.MaxSkinMeshSkillCount);
        if (name.Length == 0 || (isHeavy && limit != 0 && ObjctPoolAutoDespawn.CurSkinMeshSkillCount >= limit))
            return;

        var (hero, weight) = (new Handle(this), isHeavy ? 1 : 0);
        // Counted before the effect is there, so that heroes casting meanwhile see it against the
        // limit.
        ObjctPoolAutoDespawn.CurSkinMeshSkillCount += weight;
        CoreUtils.assetService.Instantiate(name, effect =>
        {
            if (hero.IsMissing || effect.IsMissingAsset)
            {
                // An effect that is not kept never reaches clearAllSkillEffect, so its weight is
                // taken back here.
                ObjctPoolAutoDespawn.CurSkinMeshSkillCount -= weight;
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            FigureEffects.Place(effect, m_skillPos, m_skillYaw);
            m_skillEffects[name] = new Handle(effect);
            effect.Get<ObjctPoolAutoDespawn>()?.isSkinSkill = isHeavy;
            effect.SetActive(false);
            effect.SetActive(true);
        });
    }

    /// <summary>A range of the frames of one state, its end included. The state -1 lets their time pass and shows nothing new.</summary>
    [Serializable]
    public sealed class SkillAniParamItem
    {
        /// <summary>
        /// Frames are looked up for the facing at the moment of the step, so turning during a cast
        /// changes the pictures.
        /// </summary>
        public int m_state, m_start_frame, m_end_frame;
    }
}
