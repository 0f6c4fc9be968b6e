namespace Proto;

/// <summary>How a hero fights in a certain mood. 2 is where the game warns, 3 where his bar blinks.</summary>
public sealed class VitalityInfoItem : TableRow
{
    public List<int> VitalityRange = [];   // [upper end, lower end], without the upper one
    public int AttackAdd;                  // per mille
    public int NumAdd;                     // more or fewer soldiers in his squad
    public string Color = "";              // hexadecimal
    [Picture] public string BgIcon = "";
    [Picture] public string MoraleIcon = "";
    [Term] public string MoraleEvaluateDesc = "";
    [Term] public string MoraleEffectDesc = "";
}

public sealed class VitalityInfo : ConfigTable<VitalityInfo, VitalityInfoItem>
{
    /// <summary>The row for a morale; null if no row holds it.</summary>
    /// <remarks>Battles ask in every frame, so it leaves no garbage.</remarks>
    public static VitalityInfoItem? Of(float vitality)
    {
        var rows = Instance._table;
        for (var i = rows.Count - 1; i >= 0; i--)
            if (rows[i].VitalityRange is [var upper, var lower, ..] && lower <= vitality && vitality < upper) return rows[i];
        return null;
    }
}
