namespace Varnhold.Skerrywar.WorldEnvironment;

public enum WindSampling { Linear, Point }

/// <summary>Lets the island's wind carry the particles of all effects below it.</summary>
public sealed class WindParticle : Component
{
    /// <summary>Whether a particle gets the wind blended from the voxels around it, or that of the nearest one.</summary>
    public WindSampling mode;

    /// <summary>Factor on the wind.</summary>
    public float speed = 1;

    ParticleEffect[] effects = [];
    Wind? wind;

    protected override void OnStart()
    {
        effects = [.. AllBelow<ParticleEffect>(inactive: true)];
        wind = GetAbove<Island>()?.wind;
        Enabled = wind is not null;
    }

    protected override void OnLateUpdate()
    {
        var step = Time.Delta * speed;
        foreach (var effect in effects)
        {
            if (!effect.IsPlaying) continue;
            foreach (ref var particle in effect.Particles)
                particle.Position += step
                    * (mode == WindSampling.Point ? wind!.GetWindNearest(particle.Position) : wind!.GetWind(particle.Position));
        }
    }
}
