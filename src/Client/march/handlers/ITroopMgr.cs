namespace Client;

/// <summary>Owns the formations of marches, and knows who attacks whom.</summary>
public partial interface ITroopMgr : IBaseHandler
{
    void AddTroop(long id, Color color, Action? callback);

    void InitTroopObj(SceneObject go, LandObjDataBase data);

    void ChangeFormationRout(ENMU_FORMATION_TYPE type, long id);

    void ChangeFormationState(
        ENMU_FORMATION_TYPE type, long id, ENMU_FORMATION_STATE state, Vector2 currentPos, Vector2 targetPos, float moveSpeed,
        bool isFlowupBattle);

    Troop? GetTroop(long id);

    List<Troop> GetTroops();

    Troop? GetFormationBarbarian(long id);

    bool IsContainTroop(long id);

    bool IsContainBarbarian(long id);

    bool IsSampleMode();

    void SwitchShowMode(bool isSimple);

    ArmyLandObjData? GetArmyData(long id);

    ArmyLandObjData? GetTransportData(long id);

    TransportLandObjData? GetTransportDataById(long transportId);

    bool RemoveTroop(long id);

    bool RemoveOwnTroop(long id);

    void SetFormationInfo(long id, string des);

    void TriggerSkillS(long id, string heroId);

    bool IsShowEffect(long id);

    bool isHeroPlaySkill(long id, int skillId);

    bool isVicePlaySkill(long id, int skillId);

    bool IsRallyTroop(long id);

    void UpdateAllFormationColor();

    /// <summary>Of the player's own marches.</summary>
    void UpdateFormationColor();

    void UpdateFormationColor(ArmyLandObjData? army);

    void UpdateTarget(long id, long targetId);

    bool GetAttackerPos(long beAttackId, out long attackerId, out Vector3 attackerPos);

    int CalStanceIndex(long targetId, float stanceAngle);

    int GetBattleStateTroopNum();

    int GetTroopNumInScreen();

    /// <summary>Whether there is war: an enemy is coming or attacks the player's city, or a march of his has been sent into battle.</summary>
    bool CheckHaveTroopAtkMe();

    bool CheckIsAtkMyCity(long targetId);

    bool CheckHaveArmyAtkMyTroop();
}
