namespace Tables;

/// <summary>Hospital capacity and hit-point buff per hospital level.</summary>
[Numbered]
public class CityHospitalLvDefine : IComputedKey
{
    public int ID;
    public int level;
    public int armyCnt;
    public int allHpBuff;

    int IComputedKey.Key => level;
}
