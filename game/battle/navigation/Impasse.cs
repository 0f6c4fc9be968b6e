namespace Varnhold.Skerrywar;

/// <summary>Helps a raider on who would step to and fro, or stand at a corner, for ever.</summary>
/// <remarks>Beside stairs, two ways can be equally long, and each of two neighbouring pieces of ground leads onto the other one.</remarks>
public struct Impasse
{
    /// <summary>Whoever wants to go more slowly than this only keeps his place.</summary>
    const float slowest = 0.2f;

    /// <summary>Seconds over which the mean of his directions is taken, and how short it is if they lead to and fro.</summary>
    const float moment = 0.5f, shortestMean = 0.45f;

    /// <summary>Seconds without getting on after which he tries another way. Whoever has only turned round gets on sooner.</summary>
    const float patience = 0.6f;

    /// <summary>Seconds for which he goes aside at first, and at most, and how much longer each further time is.</summary>
    const float shortest = 0.4f, longest = 2, insistence = 1.5f;

    /// <summary>Seconds after which he begins anew.</summary>
    const float memory = 10;

    Vector3 mean, aside, lastPosition;

    /// <summary>For how many seconds he hasn't got on, for how many he goes aside, and how many of these are left.</summary>
    float heldUp, duration, left;

    public void Lead(NavPos place, ref Vector3 heading, float dt)
    {
        var (pace, stands) = (heading.Length(), place.position.Near(lastPosition));
        lastPosition = place.position;
        left -= dt;
        if (pace < slowest) return;
        mean = Maths.Lerp(mean, heading / pace, Math.Min(1, dt / moment));
        heldUp = left <= 0 && (stands || mean.Length() < shortestMean) ? heldUp + dt : 0;    // each time he first tries his own way
        if (left <= 0)
        {
            if (heldUp < patience) return;
            if (duration == 0 || left < -memory)
            {
                aside = new Vector3(heading.Z, 0, -heading.X).Normalised();
                if (Vector3.Dot(aside, mean) < 0) aside = -aside;
                duration = shortest;
            }
            else (aside, duration) = (-aside, Math.Min(insistence * duration, longest));
            left = duration;
        }
        heading = aside * pace;
    }
}
