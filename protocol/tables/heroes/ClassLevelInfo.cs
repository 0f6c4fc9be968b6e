namespace Proto;

/// <summary>A level in a class. Battles go by the row with the level's number, whatever the class.</summary>
public sealed class ClassLevelInfoItem : TableRow
{
    [RowOf<ClassJobInfo>] public int Class;
    public int Level;
    [Things] public List<IntegerList?> CostRes = [];             // to the next level
    public int HpAdd;                                            // per mille
    public int AttackAdd;                                        // per mille
    public int CostFrag;                                         // ribbons to the next level
    [Picture] public List<string> Icon = [];                     // back, picture, rim, ornament if any
    public int IsShowFigure;
    [Term] public string DescKey = "";
    [RowOf<MonsterInfo>] public List<int> RestraintEnemy = [];   // against whom this class is strong
    [Picture] public string ArmsIcon = "";
}

public sealed class ClassLevelInfo : ConfigTable<ClassLevelInfo, ClassLevelInfoItem>;
