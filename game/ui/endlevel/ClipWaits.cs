namespace Varnhold.Skerrywar.UI;

/// <summary>Waiting for pictures that move, so that a clip which never ends keeps nobody from going on.</summary>
static class ClipWaits
{
    /// <summary>Waits until the clip of the first layer was played to its end.</summary>
    /// <param name="patience">Real seconds after which the wait ends anyway.</param>
    public static IEnumerator UntilFinished(this Animator animator, float patience)
    {
        var end = Time.RealNow + patience;
        while (!animator.IsFinished && animator.IsRunning)
        {
            if (Time.RealNow >= end)
            {
                LoggerHelper.Warning($"The clip on {animator.Object.Path} doesn't end, so nobody waits for it any more");
                yield break;
            }
            yield return null;
        }
    }
}
