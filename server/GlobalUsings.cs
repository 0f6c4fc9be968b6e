global using Google.Protobuf;
global using Proto;
global using Varnhold.Skerrywar.Protocol;
