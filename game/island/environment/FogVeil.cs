namespace Varnhold.Skerrywar;

/// <summary>
/// The fog that closes over one place and opens on another. While it is closed nothing else is drawn, which leaves the time to the work
/// behind it.
/// </summary>
public sealed class FogVeil : Singleton<FogVeil>
{
    const float closingSeconds = 0.45f, changingSeconds = 0.6f;

    static readonly int veilId = Shader.Id("_FogVeil"), rightId = Shader.Id("_VeilRight");

    /// <summary>The shader values that decide how the bare sky looks.</summary>
    static readonly int[] lookIds =
        [.. new[] { "_FogTop", "_FogColor", "_FogGlow", "_SunDir", "_CloudColor", "_CloudCoverage" }.Select(Shader.Id)];

    SceneObject? sky;

    /// <summary>Grows whenever the fog is to open or to close. From then on, it no longer listens to who was opening it before.</summary>
    int turns;

    /// <summary>How close the fog has come: 0 where the level has it, 1 when nothing else can be seen.</summary>
    public static float amount
    {
        get => Shader.Globals.GetFloat(veilId);
        set => Shader.Globals.Set(veilId, value);
    }

    public bool isClosed => sky is not null;

    public IEnumerator Close()
    {
        if (isClosed) yield break;
        var yaw = Camera.Main?.Transform.Euler.Y ?? 0;
        LookFrom(yaw);
        turns++;
        for (var steps = Glide.Over(closingSeconds); steps.MoveNext();)
        {
            amount = Math.Max(amount, steps.Current);
            yield return null;
        }
        sky = Object.Add(Sky(yaw));
        Screen.IsPlain = true;    // the bare sky has no edges to smooth
    }

    /// <summary>
    /// Gives the closed fog the colours of another level's hour, as they are seen from where that level is looked at first.
    /// </summary>
    public IEnumerator Change(SceneSetting setting)
    {
        if (sky is null) yield break;
        var material = sky.Get<MeshRenderer>()!.Material!;
        var before = Array.ConvertAll(lookIds, Shader.Globals.GetVector);
        Daylight.Shine(setting);
        var after = Array.ConvertAll(lookIds, Shader.Globals.GetVector);
        var yaw = sky.Transform.Euler.Y;
        var turn = Maths.DeltaAngle(yaw, setting.mood.FirstYaw);
        if (Math.Abs(turn) < 1 && before.AsSpan().SequenceEqual(after)) yield break;    // it is that hour already
        for (var steps = Glide.Over(changingSeconds); steps.MoveNext();)
        {
            for (var i = 0; i < lookIds.Length; i++) material.Set(lookIds[i], Vector4.Lerp(before[i], after[i], steps.Current));
            Face(sky, yaw + turn * steps.Current);
            yield return null;
        }
    }

    /// <summary>Lets the graphics device get ready for all that is seen once the fog opens.</summary>
    /// <param name="keyword">One that changes how the island is drawn whenever it is switched on.</param>
    public IEnumerator Rehearse(string keyword)
    {
        if (sky is null) yield break;
        Screen.IsPlain = false;    // smooth edges take other work than plain ones
        yield return Rehearsal.Run(keyword);
    }

    /// <param name="along">Told how far the fog has opened, from 0 to 1.</param>
    public IEnumerator Open(float seconds, Action<float>? along = null)
    {
        Uncover();
        var turn = ++turns;
        for (var way = 0f; way < 1; way += Time.RealDelta / seconds)
        {
            if (turn == turns) amount = MathF.Pow(1 - way, 3);    // quickly while there is nothing to see yet
            along?.Invoke(Maths.SmoothStep(0, 1, way));
            yield return null;
        }
        if (turn == turns) amount = 0;
        along?.Invoke(1);
    }

    void Uncover()
    {
        if (sky is null) return;
        LookFrom(sky.Transform.Euler.Y);
        sky.Destroy();
        sky = null;
        Screen.IsPlain = false;
    }

    /// <summary>Lets the fog over the chart, which lies level before its camera, have the colours that are seen from this side.</summary>
    static void LookFrom(float yaw) => Shader.Globals.Set(rightId, Vector3.Transform(Vector3.UnitX, Maths.Euler(0, yaw, 0)));

    protected override void OnDestroy() => Uncover();

    /// <summary>Makes the bare sky, which is all fog. It takes only a moment, so that the game can open on it.</summary>
    public static SceneObject Sky(float yaw)
    {
        const float far = 50, outOfTheWay = -1000, afterAllOthers = 1000;
        var mesh = new Mesh { Name = "Sky" };
        mesh.AddQuad(new(new(-far, -far, 0)), new(new(-far, far, 0)), new(new(far, far, 0)), new(new(far, -far, 0)));
        var sky = new SceneObject("Sky")
        {
            new Camera { Alone = true, Order = afterAllOthers, Orthographic = true, Near = -1, Far = 1 },
            new MeshRenderer(mesh, new Material(Shader.Named("sky"))),
        };
        sky.Transform.LocalPosition = new(0, outOfTheWay, 0);
        Face(sky, yaw);
        return sky;
    }

    static void Face(SceneObject sky, float yaw) => sky.Transform.LocalEuler = new(WorldConstants.viewAngle, yaw, 0);
}
