namespace Varnhold.Skerrywar;

/// <summary>How a short notice looks: like all others, or like something that was bought.</summary>
public enum NoticeStyle { Normal, Purchase }
