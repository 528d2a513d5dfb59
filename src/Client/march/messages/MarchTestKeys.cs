using SprotoType;

namespace Client;

/// <summary>
/// The developers' keys for formations: F6 adds a march and F7 allows another, F8 moves, F9 halts, F10 and F11 switch a pop-up.
/// </summary>
internal sealed class MarchTestKeys
{
    private const float WalkSpeed = 1.2f;
    private const int Scatter = 10;

    private bool m_isAdd = true;

    public void Update()
    {
        if (Input.KeyReleased(Key.F6) && m_isAdd)
        {
            m_isAdd = false;
            Proxy<TroopProxy>().Create(TestMarch());
        }

        m_isAdd |= Input.KeyReleased(Key.F7);
        if (Input.KeyReleased(Key.F8))
            SetFormations(ENMU_FORMATION_STATE.MOVE);
        if (Input.KeyReleased(Key.F9))
            SetFormations(ENMU_FORMATION_STATE.IDLE);
        if (Input.KeyReleased(Key.F10))
            UI.s_Pop_WorldArmySimple.Show();
        if (Input.KeyReleased(Key.F11))
            UI.s_Pop_WorldArmySimple.Close();
    }

    private static void SetFormations(ENMU_FORMATION_STATE state)
    {
        var isMoving = state == ENMU_FORMATION_STATE.MOVE;
        foreach (var id in Proxy<TroopProxy>().MyTroopList)
        {
            var from = Proxy<TroopProxy>().GetTroopFormationPos(id).XZ();
            var to = isMoving ? from + new Vector2(Random.Shared.Next(-3, 3), Random.Shared.Next(-3, 3)) : from;
            WorldMapLogicMgr.Instance.TroopMgr?.ChangeFormationState(
                ENMU_FORMATION_TYPE.COMMON, id, state, from, to, isMoving ? WalkSpeed : 0, false);
        }
    }

    private static MapObjectInfo TestMarch()
    {
        var offset = TroopHelp.Rotated(Vector2.UnitX * Scatter * MathF.Sqrt(Random.Shared.NextSingle()), Random.Shared.Next(360));
        var pos = (WorldMainCamera.Instance?.viewCenter ?? default) + offset;
        TroopDefine[] troops = [.. Data.All<TroopDefine>().Where(troop => troop.armsModel != "")];
        return new MapObjectInfo
        {
            objectId = Random.Shared.Next(1111111, 9999999),
            objectType = (long)RssType.Troop,
            objectPos = new PosInfo { x = (long)pos.X * 1000, y = (long)pos.Y * 1000 },
            status = (long)ArmyStatus.STATIONING,
            armyIndex = 111,
            armyName = "test",
            guildAbbName = "testGuild",
            armyRid = Proxy<PlayerProxy>().Rid,
            armyCount = 50000,
            armyCountMax = 50000,
            armyRadius = 300,
            cityLevel = 25,
            maxSp = 1000,
            startTime = 1607693841,
            targetAngle = -14280,
            mainHeroId = Random.Shared.GetItems([.. Data.All<HeroDefine>()], 1)[0].hero_id,
            mainHeroSkills = [new SkillInfo { skillId = 101201, skillLevel = 1 }],
            deputyHeroSkills = [],
            soldiers = Random.Shared.GetItems(troops, 4).Distinct()
                .ToDictionary(troop => (long)troop.id, troop => SoldierInfos.Of(troop, 150500)),
            objectPath = [],
            armyMarchInfos = [],
            battleBuff = [],
            guildFlagSigns = [],
        };
    }
}
