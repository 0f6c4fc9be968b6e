using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>The player's letters, the newest first.</summary>
public sealed class MailManager
{
    readonly List<PlayerMail> mails = [];

    public IReadOnlyList<PlayerMail> Mails => mails;

    /// <summary>Whether a letter has not been read, or still holds its gifts.</summary>
    public bool HasUnreceivedMail() => mails.Exists(static mail => !mail.IsReceive);

    public bool HasReceivedMail => mails.Exists(static mail => mail.IsReceive);

    /// <summary>Takes over new letters, and what has become of old ones.</summary>
    public void Merge(IReadOnlyCollection<PlayerMail> news)
    {
        mails.RemoveAll(known => news.Any(mail => mail.Uuid == known.Uuid));
        mails.AddRange(news);
        mails.Sort(static (a, b) => b.SendTime.CompareTo(a.SendTime));
        if (mails.Count > Limits.mostLetters) mails.RemoveRange(Limits.mostLetters, mails.Count - Limits.mostLetters);
    }

    /// <summary>Takes over all letters that there are. Others were thrown away, maybe on another device.</summary>
    public void ReplaceAll(IReadOnlyCollection<PlayerMail> all)
    {
        mails.Clear();
        Merge(all);
    }

    public void MarkReceived(long uuid)
    {
        if (mails.Find(mail => mail.Uuid == uuid) is { } mail) mail.IsReceive = true;
        else LoggerHelper.Error("mail not find by mailuuid --" + uuid);
    }

    public void RemoveMail(long uuid) => mails.RemoveAll(mail => mail.Uuid == uuid);

    /// <summary>Forgets all letters that are read and hold no more gifts.</summary>
    public void RemoveReceived() => mails.RemoveAll(static mail => mail.IsReceive);
}
