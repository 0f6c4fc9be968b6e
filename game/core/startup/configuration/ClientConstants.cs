namespace Varnhold.Skerrywar;

/// <summary>Names in the configuration files.</summary>
public static class ClientConstants
{
    // Sections
    public const string SETTING = "SETTING";
    public const string MESSAGE = "MESSAGE";

    // Keys of SETTING
    public const string CONFIG_OF_PLATFORM_NAME = "CONFIG_OF_PLATFORM_NAME";
    public const string CONFIG_OF_ACCOUNT_SERVER = "CONFIG_OF_ACCOUNT_SERVER";
    public const string CONFIG_OF_REMOTE_CONFIG_URL = "CONFIG_OF_REMOTE_CONFIG_URL";
    public const string CONFIG_OF_CHECK_SERVER_GATE = "CONFIG_OF_CHECK_SERVER_GATE";
    public const string CONFIG_OF_DEFAULT_CDN_PATH = "CONFIG_OF_DEFAULT_CDN_PATH";
    public const string CONFIG_OF_DEFAULT_CDN_RESOURCE_PATH = "CONFIG_OF_DEFAULT_CDN_RESOURCE_PATH";
    public const string NEED_UPDATE = "NEED_UPDATE";
    public const string IS_DEBUG = "IS_DEBUG";
    public const string HAS_TRIAL_STORE = "HAS_TRIAL_STORE";
    public const string CONFIG_OF_GOOGLE_REVIEW = "CONFIG_OF_GOOGLE_REVIEW";
    public const string CONFIG_OF_STORE_PAGE = "CONFIG_OF_STORE_PAGE";
    public const string CONFIG_OF_FACEBOOK_APP_ID = "CONFIG_OF_FACEBOOK_APP_ID";
    public const string CONFIG_OF_FACEBOOK_CLOSE = "CONFIG_OF_FACEBOOK_CLOSE";
    public const string CONFIG_OF_LETTER_ADDRESS = "CONFIG_OF_LETTER_ADDRESS";
    public const string CONFIG_OF_NEWS_PAGE = "CONFIG_OF_NEWS_PAGE";
    public const string CONFIG_OF_PRIVACY_PAGE = "CONFIG_OF_PRIVACY_PAGE";
    public const string CONFIG_OF_TERMS_PAGE = "CONFIG_OF_TERMS_PAGE";
}
