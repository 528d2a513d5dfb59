/*
 * Plays the sounds of the formation given to Init, at the scene object that carries this
 * component. PlayMoveAudio starts loops and notes them in m_loops, from which they are stopped.
 * PlayFightAudio enables updates, and OnUpdate then calls Strike whenever m_nextBlow has come.
 * StopAll ends both, but m_isPlayFightAudio stays set until PlayBattleEndAudio or the return to
 * the pool.
 */
using static Client.AudioEvent;
using static Client.ENUM_FORMATION_CATEGORY;

namespace Client;

/// <summary>The sounds of one formation: a loop for each arm that walks, and the noise of its weapons every second of a fight.</summary>
public sealed class TroopAudio : ObjectPoolItemLogic
{
    private const double BlowInterval = 1;

    private readonly List<AudioEvent> m_loops = [];
    private MovingLandObjData? m_landObjData;
    private bool m_isPlayFightAudio;

    /// <summary>It outlasts a stop: a fight that is ordered again in every frame sounds no oftener for it.</summary>
    private double m_nextBlow;

    /// <summary>It is updated only while it fights.</summary>
    public TroopAudio() => Enabled = false;

    private IEnumerable<TroopDefine> Soldiers =>
        m_landObjData?.soldiers.Keys.Select(id => Data.Find<TroopDefine>(id)).OfType<TroopDefine>() ?? [];

    public static TroopAudio? CheckComponent(SceneObject? go) => go.OrNull()?.GetOrAdd<TroopAudio>();

    public void Init(LandObjDataBase data)
    {
        m_landObjData = data as MovingLandObjData;
        StopAll();
    }

    /// <summary>In a crowd only the player's own are heard walking.</summary>
    public void PlayMoveAudio()
    {
        // The crowd case has to stand first, since the later ones do not ask whose the formation
        // is.
        IEnumerable<AudioEvent> loops = m_landObjData switch
        {
            { isPlayerHave: false } when FigureTicker.IsCrowded => [],
            ArmyLandObjData => Soldiers.Select(MoveSoundOf),
            ScoutLandObjData => [MoveScout],
            TransportLandObjData => [MoveTransport],
            _ => [],
        };
        foreach (var loop in loops)
        {
            // Infantry and archery share one loop, so a march with both starts it once. A sound
            // that fails to start is not noted, and the next call tries it again.
            if (!m_loops.Contains(loop) && Play(loop))
                m_loops.Add(loop);
        }
    }

    public void PlayFightAudio()
    {
        if (m_landObjData?.objectType is not (RssType.Troop or RssType.Expedition or RssType.Monster))
            return;

        Enabled = m_isPlayFightAudio = true;
        // The first blow falls at once if it is due. After a blow at 10.0, a stop and a new order
        // at 10.4 stay silent until 11.0.
        OnUpdate();
    }

    public void PlayStopAudio() => Play(ArmyStop);

    public void PlayFailAudio() => Play(UIBattleFailed);

    public void PlayBattleEndAudio()
    {
        if (m_isPlayFightAudio && CoreUtils.audioService?.WwIsRegisterSceneObject(Object) == true)
            Play(UIBattleEnd);
        // Cleared even when nothing was played; a second call is silent until PlayFightAudio has
        // run again.
        m_isPlayFightAudio = false;
    }

    public void StopMoveAudio()
    {
        foreach (var loop in m_loops)
            AudioManager.Instance.Stop3DSound(loop, Object);
    }

    public void StopAll()
    {
        Enabled = false;
        StopMoveAudio();
        m_loops.Clear();
    }

    protected override void OnUpdate()
    {
        if (Time.Now >= m_nextBlow)
            Strike();
    }

    protected override void OnAddObjectItemAction() => AddAction(ObjectPoolItemActionType.DeSpwan, () =>
    {
        StopAll();
        (m_landObjData, m_isPlayFightAudio) = (null, false);
    });

    private static AudioEvent MoveSoundOf(TroopDefine kind) => (ENUM_FORMATION_CATEGORY)kind.type switch
    {
        Infantry or Archery => MoveInfantry,
        Cavalry => MoveCavalry,
        Siege => MoveWeaponArmy,
        _ => None,
    };

    /// <summary>
    /// The first match wins, so each rank limit begins where the one before ends: siege of rank 3
    /// gives the catapult, rank 6 gives None.
    /// </summary>
    private static AudioEvent FightSoundOf(TroopDefine kind) => ((ENUM_FORMATION_CATEGORY)kind.type, kind.rank) switch
    {
        (Infantry, _) => BattleSwordHit,
        (Cavalry, _) => BattleSpearHit,
        (Archery, _) => BattleArrowShoot,
        (Siege, <= 1) => WeaponRushcarAttack,
        (Siege, <= 3) => WeaponCatapultAttack,
        (Siege, <= 5) => WeaponPilicheAttack,
        _ => None,
    };

    /// <summary>Only the player's own march cheers, and engines do not.</summary>
    private void Strike()
    {
        // Counted from now, not from the time that was due: a blow due at 11.0 but struck at 11.02
        // puts the next at 12.02.
        m_nextBlow = Time.Now + BlowInterval;
        foreach (var kind in Soldiers)
            Play(FightSoundOf(kind));
        // This compares numbers, so it depends on the order of the values in
        // ENUM_FORMATION_CATEGORY.
        if (m_landObjData is ArmyLandObjData { isPlayerHave: true } && Soldiers.Any(kind => kind.type is >= (int)Infantry and < (int)Siege))
            Play(BattleCry);
    }

    private bool Play(AudioEvent sound) => AudioManager.Instance.Play3DSound(sound, Object);
}
