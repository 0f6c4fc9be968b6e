namespace Proto;

/// <summary>A level of a hero's hit points, and one of his attack.</summary>
public sealed class AttributeLevelInfoItem : TableRow
{
    [Things] public List<int> Cost = [];             // to the next level
    public int HpAdd;                                // per mille
    public int AttackAdd;                            // per mille
    public int CostFrag;                             // ribbons to the next level
    [Picture] public List<string> AttackIcon = [];   // back, picture, rim, ornament if any
    [Picture] public List<string> HpIcon = [];
    public int IsShowFigure;
}

public sealed class AttributeLevelInfo : ConfigTable<AttributeLevelInfo, AttributeLevelInfoItem>;
