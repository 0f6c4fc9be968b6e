namespace Engine;

/// <summary>Turns recipes into samples while the game runs: first those that somebody waits for, then those that may be needed.</summary>
static class SoundRenderer
{
    static readonly int mostThreads = Math.Clamp(Environment.ProcessorCount / 4, 1, 3);
    static readonly PriorityQueue<(SoundEvent Event, int Take), float> waiting = new();
    static readonly Lock gate = new();
    static int threads;

    /// <param name="soon">Somebody has asked for this sound and hears nothing until it is ready.</param>
    public static void Ask(SoundEvent sound, int take, bool soon)
    {
        lock (gate)
        {
            waiting.Enqueue((sound, take), soon ? -1 : sound.Seconds);
            if (threads == mostThreads) return;
            threads++;
        }
        new Thread(Work) { Name = "Sound renderer", IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
    }

    static void Work()
    {
        while (true)
        {
            (SoundEvent Event, int Take) job;
            lock (gate)
            {
                if (!waiting.TryDequeue(out job, out _))
                {
                    threads--;
                    return;
                }
            }
            try { job.Event.Render(job.Take); }
            catch (Exception e)
            {
                Log.Exception(e, job.Event.Name);
                job.Event.Mute(job.Take);
            }
        }
    }
}
